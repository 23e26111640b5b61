import { reactive } from 'vue'
import type { ServerReply } from '@/core'
import { H, textStore } from '@/engine/page'
import { account, isSwitchedOn, switchTo, type Switch } from '../client'

type Word = Pick<ServerReply, 'msg'>

interface Setting<Choice> {
  flag: boolean
  groups: Choice
}

interface SettingOptions<Choice> {
  /** Where the phone remembers what the user has chosen, and that it is on. */
  key: string
  status?: Switch
  none: Choice
  /** Tells the server what is wanted now, and gives its word when it agrees. */
  save: (wanted: Setting<Choice>, former: Setting<Choice>) => Promise<Word | undefined>
}

function read<Choice>(key: string, none: Choice): Choice {
  try {
    return (JSON.parse(textStore.get(key)) as Choice) ?? none
  } catch {
    return none
  }
}

/**
 * Something that the robot does, with the contacts that the user has chosen for it. Changes show at once, and are taken
 * back when the server doesn't agree. One follows the other, so that no late reply undoes what came after it.
 *
 *     const { setting, change } = useSetting({ key: '__robotManualCircle__', none: [], save: … })
 *     change(({ groups }) => ({ groups: groups.slice(1) }))
 */
export function useSetting<Choice extends object>({ key, status, none, save }: SettingOptions<Choice>) {
  const setting = reactive({ flag: !status || isSwitchedOn(status), groups: read(key, none) }) as Setting<Choice>

  function keep() {
    // One that has left the robot meanwhile has taken this along.
    if (!account()) return
    textStore.set(key, JSON.stringify(setting.groups))
    if (status) switchTo(status, setting.flag)
  }

  async function apply(to: (now: Setting<Choice>) => Partial<Setting<Choice>>): Promise<Word | undefined> {
    const former = { ...setting }
    Object.assign(setting, to(former))
    // The user may leave before the reply comes.
    keep()
    const word = await save(setting, former)
    if (word) return word
    Object.assign(setting, former)
    keep()
  }

  let last: ReturnType<typeof apply> = Promise.resolve(undefined)
  const change = (to: Parameters<typeof apply>[0]) => (last = last.then(() => apply(to)))

  return {
    setting,
    change,
    /** The same for what the user has gone elsewhere to choose: they read that it is done. */
    async pick(groups: (former: Choice) => Choice) {
      const word = await change((now) => ({ groups: groups(now.groups) }))
      if (word) H.toast(word.msg)
    },
    switchHandle: () => change(({ flag }) => ({ flag: !flag })),
    /** Shows what the server has, unless the user has changed something before it comes. */
    async learn(known: Promise<Choice | undefined>) {
      const shown = setting.groups
      const groups = await known
      if (!groups || setting.groups !== shown) return
      setting.groups = groups
      keep()
    },
  }
}
