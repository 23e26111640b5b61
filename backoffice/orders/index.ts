import { feedback } from './feedback.ts'

export const orders = [feedback]
