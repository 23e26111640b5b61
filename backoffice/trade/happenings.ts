import type { Office } from '../office.ts'
import type { Order, State } from './state.ts'

type Act = (office: Office, order: Order) => void

const acts: Partial<Record<State, Act[]>> = {}

/** Declares what else happens when an order comes to a state. */
export const whenOrderIs = (state: State, act: Act) => void (acts[state] ??= []).push(act)

export function tellState(office: Office, order: Order, state: State) {
  for (const act of acts[state] ?? []) act(office, order)
}
