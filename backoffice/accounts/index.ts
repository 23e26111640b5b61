import { addressBook } from './address-book.ts'
import { editing } from './editing.ts'
import { invitations } from './invitations.ts'
import { login } from './login.ts'
import { outsideAccounts } from './outside.ts'
import { payPasswords } from './pay-password.ts'
import { profile } from './profile.ts'
import { backOfficeLogin } from './scan-login.ts'
import { smsCodes } from './sms.ts'
import './entries.ts'
import './settings.ts'
import './tasks.ts'

export const accounts = [
  smsCodes,
  login,
  outsideAccounts,
  invitations,
  profile,
  editing,
  payPasswords,
  backOfficeLogin,
  addressBook,
]
