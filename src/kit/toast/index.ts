/** Toasts are in core, as its services show them, too. */
export { toast } from '@/core'
