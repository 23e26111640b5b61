import { avatarAddress } from '../core/addresses.ts'
import type { Office } from '../office.ts'
import type { User } from './users.ts'

const faces = ['deer', 'fox', 'panda', 'rabbit-face', 'koala', 'hamster', 'otter', 'penguin', 'hedgehog', 'owl']

/** The record of a new user. */
export const newUser = (office: Office, uid: number): User => ({
  uid,
  state: 'active',
  username: `用户${uid}`,
  avatar: avatarAddress(faces[uid % faces.length], (uid * 47) % 360),
  mobile: '',
  password: '',
  payPassword: '',
  joined: office.seconds(),
  seen: office.seconds(),
  grade: 0,
  upgradeInReview: false,
  inviteCode: '',
  formerCodes: [],
  codeChanges: 0,
  inviter: 0,
  sex: 0,
  birthday: '',
  wchat: '',
  realName: '',
  idCard: '',
  alipay: '',
  bound: {},
  relationId: '',
  specialId: '',
  push: '1,2,3,4',
  privacy: '',
  signed: 0,
  hasCard: false,
})
