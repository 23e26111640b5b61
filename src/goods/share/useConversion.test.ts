/*
 * Checks what happens to the text in the box when the reply to a conversion comes too late or not
 * at all. Each test starts with a new phone and a logged-in user, as convert() asks for the login
 * first.
 */
import { beforeEach, expect, it } from 'vitest'
import { fakeServer, logIn } from '@/core/testing'
import { fakePhone } from '@/engine/testing'
import { Status, useConversion } from './useConversion'

let phone: ReturnType<typeof fakePhone>

beforeEach(() => {
  phone = fakePhone()
  logIn()
})

const copied = (text: string) => (phone.device.clipboard.get = async () => text)

it('keeps a text that was pasted while an older one was still being converted', async () => {
  let answer = (_reply: object) => {}
  fakeServer({ 'chain_transfer/index': () => new Promise((resolve) => (answer = resolve)) })
  const tool = useConversion()
  copied('旧 https://a.example/1')
  await tool.paste()
  const conversion = tool.convert()
  // Lets convert() get past the login check and send its request, so that answer holds the
  // resolver.
  await new Promise((resolve) => setTimeout(resolve))
  tool.clear()
  copied('新')
  // Pasting raises the text number, which makes the pending reply outdated.
  await tool.paste()
  answer({ code: 1, data: { text: '旧 https://a.example/1', linkurl: 'https://b.example' } })
  await conversion
  expect(tool).toMatchObject({ status: Status.Ready, content: '新' })
})

it('lets the user try again when no answer came', async () => {
  fakeServer({})
  const tool = useConversion()
  copied('文案')
  await tool.paste()
  await tool.convert()
  expect(tool).toMatchObject({ status: Status.Ready, content: '文案' })
})
