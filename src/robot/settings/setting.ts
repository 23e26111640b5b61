import { computed, reactive, watch } from 'vue'
import { useOptimistic, type ServerReply } from '@/core'
import { H, on, textStore } from '@/engine/page'
import { account, isSwitchedOn, pelDogetRobotUserVux, switchTo, type Switch } from '../client'
import { beginChange, endChange } from '../work'

type SavedReply = Pick<ServerReply, 'msg'>

interface Setting<Choice> {
  flag: boolean
  groups: Choice
}

interface SettingOptions<Choice> {
  /** The storage key for the chosen contacts. */
  key: string
  /** The storage key for whether the feature is on. */
  status?: Switch
  empty: Choice
  /** Saves the setting on the server. Gives the reply, or `undefined` if the server refused or didn't answer. */
  save: (wanted: Setting<Choice>, former: Setting<Choice>) => Promise<SavedReply | undefined>
}

function read<Choice>(key: string, empty: Choice): Choice {
  try {
    return (JSON.parse(textStore.get(key)) as Choice) ?? empty
  } catch {
    return empty
  }
}

/**
 * A feature of the robot, with the contacts that the user has chosen for it. A change is stored on the phone at once,
 * and taken back if the server refuses it.
 *
 *     const { setting, change } = useSetting({ key: '__robotManualCircle__', empty: [], save: … })
 *     change(({ groups }) => ({ groups: groups.slice(1) }))
 */
export function useSetting<Choice extends object>({ key, status, empty, save }: SettingOptions<Choice>) {
  const stored = (): Setting<Choice> => ({ flag: !status || isSwitchedOn(status), groups: read(key, empty) })
  let reply: SavedReply | undefined

  const { wanted, want, learn } = useOptimistic(`robot ${key}`, stored(), async (next, former) => {
    beginChange()
    return (reply = await save(next, former))
  })

  function store({ flag, groups }: Setting<Choice>) {
    // Without an account there is nothing to store: its settings were removed with it.
    if (!account()) return
    textStore.set(key, JSON.stringify(groups))
    if (status) switchTo(status, flag)
  }
  watch(wanted, store, { flush: 'sync' })

  async function change(to: (now: Setting<Choice>) => Partial<Setting<Choice>>) {
    await want({ ...wanted.value, ...to(wanted.value) })
    endChange()
    // The server may have saved the change although no answer came. So load what it has.
    if (!reply) void pelDogetRobotUserVux('quietly')
    return reply
  }

  on('robotWork', () => learn(stored()))

  return {
    setting: reactive({ flag: computed(() => wanted.value.flag), groups: computed(() => wanted.value.groups) }),
    change,
    /** Changes the contacts after the user has chosen them on another page. A toast shows the server's reply. */
    async pick(groups: (former: Choice) => Choice) {
      const reply = await change((now) => ({ groups: groups(now.groups) }))
      if (reply) H.toast(reply.msg)
    },
    switchHandle: () => change(({ flag }) => ({ flag: !flag })),
    /** Shows what the server has, unless the user changes the setting before it comes. */
    async learn(known: Promise<Choice | undefined>) {
      const shown = JSON.stringify(wanted.value.groups)
      const groups = await known
      if (groups && JSON.stringify(wanted.value.groups) === shown) learn({ ...wanted.value, groups })
    },
  }
}
