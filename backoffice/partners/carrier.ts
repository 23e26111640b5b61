import { ticketsFor } from '../core/tickets.ts'
import type { Office } from '../office.ts'

const tokens = ticketsFor<{ mobile: string }>('carrier', 2)

/** A token from the carrier that proves the phone number of a SIM card. */
export const carrierToken = (office: Office, mobile: string) => tokens.issue(office, { mobile })

export const mobileOfCarrierToken = (office: Office, token = '') => tokens.take(office, token)?.mobile
