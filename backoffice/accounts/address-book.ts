import { endpoints, forUser, ok, refuse, type UserCall } from '../endpoints.ts'
import { page } from '../core/paging.ts'
import { slice, type Office } from '../office.ts'
import { endsWithAccount } from './closing.ts'
import { isMobile } from './sms.ts'
import { allUsers, type User } from './users.ts'

/** A delivery address of a user. */
export interface Address {
  id: number
  uid: number
  name: string
  mobile: string
  province: string
  city: string
  district: string
  street: string
  isDefault: boolean
}

/** The addresses of the test accounts, by uid. */
const homes: Record<number, string> = {
  10002: '浙江省 杭州市 西湖区 文三路398号东信大厦12楼',
  10003: '上海市 上海市 静安区 南京西路1038号',
  10004: '浙江省 杭州市 滨江区 江南大道228号星光国际5幢1802',
  10005: '四川省 成都市 武侯区 科华北路65号3单元602',
  10007: '浙江省 杭州市 西湖区 文三路398号东信大厦12楼',
}

const addresses = slice('addresses', (office) => {
  const all = allUsers(office)
    .filter(({ uid }) => homes[uid])
    .map(({ uid, username, realName, mobile }, index): Address => {
      const [province, city, district, street] = homes[uid].split(' ')
      const name = realName || username
      return { id: index + 1, uid, name, mobile, province, city, district, street, isDefault: true }
    })
  return { all, lastId: all.length }
})

endsWithAccount((office, { uid }) => {
  const book = addresses(office)
  book.all = book.all.filter((address) => address.uid !== uid)
})

/** A user's addresses, the default one first. */
const addressesOf = (office: Office, { uid }: Pick<User, 'uid'>) =>
  addresses(office)
    .all.filter((address) => address.uid === uid)
    .sort((one, other) => Number(other.isDefault) - Number(one.isDefault) || other.id - one.id)

/** The user's address with this id. Without an id: the default address or, if there is none, the newest one. */
export const addressOf = (office: Office, user: User, id = '') =>
  addressesOf(office, user).find((address) => !id || String(address.id) === id)

/** An address as on a parcel. Cities that are also provinces, such as 上海市, are named once. */
export const fullAddress = ({ province, city, district, street }: Address) =>
  [...new Set([province, city, district]), street].join('')

export const addressRecord = ({ uid: _, isDefault, ...address }: Address) => ({ ...address, status: isDefault ? 1 : 0 })

/** Whether an address is too long to be stored with each line of an order. */
export const isLongAddress = (texts: object) => Object.values(texts).join('').length > 600

export const longAddress = refuse('收货信息过长')

function makeDefault(office: Office, address: Address) {
  for (const other of addressesOf(office, address)) other.isDefault = other === address
}

/** Saves the form as a new address, or changes the `known` one. */
function save({ office, user, fields }: UserCall, known?: Address) {
  const { name = '', mobile = '', province = '', city = '', district = '', street = '', status } = fields
  const texts = { name, mobile, province, city, district, street }
  if (!name.trim() || !province || !street.trim()) return refuse('请填写完整的收货信息')
  if (!isMobile(mobile)) return refuse('手机号码格式错误')
  if (Object.values(texts).some((text) => text.length > 100)) return longAddress

  const book = addresses(office)
  const address = known ?? { id: ++book.lastId, uid: user.uid, isDefault: false, ...texts }
  Object.assign(address, texts)
  if (!known) book.all.push(address)
  if (status === '1' || addressesOf(office, user).length === 1) makeDefault(office, address)
  else address.isDefault = false
  return ok(addressRecord(address), '保存成功')
}

const gone = '地址不存在'

const named = ({ office, user, fields: { id } }: UserCall) => (id ? addressOf(office, user, id) : undefined)

export const addressBook = endpoints({
  'user_address/index': forUser(({ office, user, fields }) =>
    page(addressesOf(office, user), fields, 20, addressRecord),
  ),

  'user_address/insert': forUser((call) => save(call)),

  'user_address/edit': forUser((call) => {
    const address = named(call)
    return address ? save(call, address) : refuse(gone)
  }),

  'user_address/editClass': forUser((call) => {
    const address = named(call)
    if (!address) return refuse(gone)
    makeDefault(call.office, address)
    return ok('', '设置成功')
  }),

  'user_address/del': forUser((call) => {
    const address = named(call)
    if (!address) return refuse(gone)
    const book = addresses(call.office)
    book.all = book.all.filter((one) => one !== address)
    return ok('', '删除成功')
  }),
})
