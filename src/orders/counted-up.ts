import { ref, type Ref } from 'vue'

const steps = 30
const every = 30

/** A number that runs up to what it is. */
export function countedUp(target: number): Readonly<Ref<number>> {
  const shown = ref(0)
  let step = 0
  const timer = setInterval(() => {
    shown.value = Math.floor((target * ++step) / steps)
    if (step === steps) clearInterval(timer)
  }, every)
  return shown
}
