import { onMounted, watch, type Ref } from 'vue'
import { engine, type FrameOptions } from '@/engine/page'
import { useHeight } from './height'

/** A frame that fills the window below its header, however high that is. The returned function opens it. */
export function useFrameBelow(header: Readonly<Ref<HTMLElement | null>>, name: string) {
  const height = useHeight(header)
  onMounted(() => watch(height, (y) => engine.setFrame(name, { rect: { y } })))
  return (options: Omit<FrameOptions, 'name' | 'rect'>) =>
    engine.openFrame({ ...options, name, rect: { y: height.value }, isContent: true })
}
