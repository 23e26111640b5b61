/** Core services show toasts too, so the widget lives there. */
export { toast } from '@/core'
