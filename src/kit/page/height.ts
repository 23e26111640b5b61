import { onMounted, onUnmounted, ref, type Ref } from 'vue'

/** The height of an element in pixels. It is 0 until the element is drawn, and follows changes. */
export function useHeight(element: Readonly<Ref<HTMLElement | null>>): Readonly<Ref<number>> {
  const height = ref(0)
  const measure = () => (height.value = element.value!.offsetHeight)
  const observer = new ResizeObserver(measure)
  onMounted(() => {
    measure()
    observer.observe(element.value!)
  })
  onUnmounted(() => observer.disconnect())
  return height
}
