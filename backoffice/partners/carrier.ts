import { ticketsFor } from '../core/tickets.ts'
import type { Office } from '../office.ts'

const tokens = ticketsFor<{ mobile: string }>('carrier', 2)

/** The carrier vouches for the number of the SIM card with which the phone asks. */
export const carrierToken = (office: Office, mobile: string) => tokens.issue(office, { mobile })

export const mobileOfCarrierToken = (office: Office, token = '') => tokens.take(office, token)?.mobile
