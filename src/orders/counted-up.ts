import { ref, type Ref } from 'vue'

const steps = 30
const interval = 30

/** Counts from 0 up to `target` within a second. */
export function countedUp(target: number): Readonly<Ref<number>> {
  const shown = ref(0)
  let step = 0
  const timer = setInterval(() => {
    shown.value = Math.floor((target * ++step) / steps)
    if (step === steps) clearInterval(timer)
  }, interval)
  return shown
}
