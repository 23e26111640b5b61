import { onMounted, watch, type Ref } from 'vue'
import { engine, type FrameOptions } from '@/engine/page'
import { useHeight } from './height'

/**
 * Returns a function that opens a frame below the window's header. The frame fills the rest of the window, also when
 * the height of the header changes.
 */
export function useFrameBelow(header: Readonly<Ref<HTMLElement | null>>, name: string) {
  const height = useHeight(header)
  onMounted(() => watch(height, (y) => engine.setFrame(name, { rect: { y } })))
  return (options: Omit<FrameOptions, 'name' | 'rect'>) =>
    engine.openFrame({ ...options, name, rect: { y: height.value }, isContent: true })
}
