import { reactive } from 'vue'
import type { ServerReply } from '@/core'
import { H, on, textStore } from '@/engine/page'
import { account, isSwitchedOn, pelDogetRobotUserVux, switchTo, type Switch } from '../client'
import { beginChange, endChange } from '../work'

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
 * Something that the robot does, with the contacts that the user has chosen for it. Changes show at once. They go to the
 * server one after the other, so that what is wanted last is what it has in the end, also when the user leaves; what it
 * refuses is taken back.
 *
 *     const { setting, change } = useSetting({ key: '__robotManualCircle__', none: [], save: … })
 *     change(({ groups }) => ({ groups: groups.slice(1) }))
 */
export function useSetting<Choice extends object>({ key, status, none, save }: SettingOptions<Choice>) {
  const kept = () => ({ flag: !status || isSwitchedOn(status), groups: read(key, none) })
  const setting = reactive(kept()) as Setting<Choice>
  /** What the server has, as far as is known. */
  let saved = { ...setting }
  let saving: Promise<Word | undefined> | undefined

  const isShown = ({ flag, groups }: Setting<Choice>) => setting.flag === flag && setting.groups === groups

  function keep() {
    // One that has left the robot meanwhile has taken this along.
    if (!account()) return
    textStore.set(key, JSON.stringify(setting.groups))
    if (status) switchTo(status, setting.flag)
  }

  async function send() {
    let word: Word | undefined
    while (!isShown(saved)) {
      beginChange()
      const wanted = { ...setting }
      word = await save(wanted, saved)
      if (word) saved = wanted
      else if (isShown(wanted)) Object.assign(setting, saved)
    }
    saving = undefined
    keep()
    endChange()
    // A lost call may have done it all the same.
    if (!word) void pelDogetRobotUserVux('quietly')
    return word
  }

  function change(to: (now: Setting<Choice>) => Partial<Setting<Choice>>) {
    Object.assign(setting, to({ ...setting }))
    keep()
    return (saving ??= send())
  }

  function show(found: Partial<Setting<Choice>>) {
    Object.assign(setting, found)
    saved = { ...setting }
  }

  on('robotWork', () => saving || show(kept()))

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
      show({ groups })
      keep()
    },
  }
}
