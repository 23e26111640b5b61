import { computed, reactive, watch } from 'vue'
import { useOptimistic, type ServerReply } from '@/core'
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
 * Something that the robot does, with the contacts that the user has chosen for it. The phone remembers what is wanted, as
 * long as the server doesn't refuse it.
 *
 *     const { setting, change } = useSetting({ key: '__robotManualCircle__', none: [], save: … })
 *     change(({ groups }) => ({ groups: groups.slice(1) }))
 */
export function useSetting<Choice extends object>({ key, status, none, save }: SettingOptions<Choice>) {
  const kept = (): Setting<Choice> => ({ flag: !status || isSwitchedOn(status), groups: read(key, none) })
  let word: Word | undefined

  const { wanted, want, learn } = useOptimistic(`robot ${key}`, kept(), async (wish, former) => {
    beginChange()
    return (word = await save(wish, former))
  })

  function keep({ flag, groups }: Setting<Choice>) {
    // One that has left the robot meanwhile has taken this along.
    if (!account()) return
    textStore.set(key, JSON.stringify(groups))
    if (status) switchTo(status, flag)
  }
  watch(wanted, keep, { flush: 'sync' })

  async function change(to: (now: Setting<Choice>) => Partial<Setting<Choice>>) {
    await want({ ...wanted.value, ...to(wanted.value) })
    endChange()
    // A lost call may have done it all the same.
    if (!word) void pelDogetRobotUserVux('quietly')
    return word
  }

  on('robotWork', () => learn(kept()))

  return {
    setting: reactive({ flag: computed(() => wanted.value.flag), groups: computed(() => wanted.value.groups) }),
    change,
    /** The same for what the user has gone elsewhere to choose: they read that it is done. */
    async pick(groups: (former: Choice) => Choice) {
      const word = await change((now) => ({ groups: groups(now.groups) }))
      if (word) H.toast(word.msg)
    },
    switchHandle: () => change(({ flag }) => ({ flag: !flag })),
    /** Shows what the server has, unless the user has changed something before it comes. */
    async learn(known: Promise<Choice | undefined>) {
      const shown = wanted.value
      const groups = await known
      if (groups && wanted.value === shown) learn({ ...shown, groups })
    },
  }
}
