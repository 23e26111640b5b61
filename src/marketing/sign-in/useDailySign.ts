import { computed, reactive } from 'vue'
import { callServer, reloadWhenOld, isOn, isUnknown, showHome, useResource, type Value } from '@/core'
import { openPosters } from '../posters'
import type { TaskItem } from '../tasks/records'

interface SignDay {
  /** 1: signed. */
  static: Value
  /** Unix seconds. */
  time: Value
}

interface SignRecord {
  countday: Value
  issign: boolean
  countsigninday: SignDay[]
  /** Of the server's clocks, by which the days begin. */
  zone?: Value
}

/** What comes with the tasks; each task has fields of its own. */
type Board = Record<string, Value | undefined>

/** The fields of each task, what its button says and where that leads. */
const tasks = [
  {
    shown: 'share',
    img: 'shareimg',
    title: 'share_title',
    intro: 'share_jie',
    score: 'share_jifen',
    done: 'yingyong',
    call: '去分享',
    go: openPosters,
  },
  {
    shown: 'browse',
    img: 'liuimg',
    title: 'liu_title',
    intro: 'liu_jie',
    score: 'lian_jifen',
    done: 'readNum',
    call: '去浏览',
    go: showHome,
  },
  {
    shown: 'fans',
    img: 'fansimg',
    title: 'fans_title',
    intro: 'fans_jie',
    score: 'fans_jifen',
    done: 'yaofen',
    call: '去邀请',
    go: openPosters,
  },
]

/** The sign-in of the day, the week in which it lies, and the tasks beside it. */
export function useDailySign() {
  const sign = useResource<SignRecord>('user_sign/index')
  const board = useResource<Board>('daily_task/index', {}, { start: 'call' })
  const pelDosignVux = sign.load
  const pelDodailytaskVux = board.load
  const page = reactive({
    sign: computed(() => sign.data),
    /** Whether it is known if the user has signed in. */
    isKnown: computed(() => !isUnknown(sign)),
    board: computed(() => board.data ?? {}),
    /** The popup that thanks for a sign-in. */
    isThanking: false,
    signIn,
  })

  const shownTasks = computed(() =>
    tasks
      .filter(({ shown }) => isOn(page.board[shown]))
      .map(({ img, title, intro, score, done, call, go }) => {
        const [picture, name, about] = [img, title, intro].map((field) => String(page.board[field] ?? ''))
        const status = Number(page.board[done] === 'yes')
        const task: TaskItem = { img: picture, title: name, intro: about, score: page.board[score] ?? 0, status }
        return { task, call, go }
      }),
  )

  async function signIn() {
    const reply = await callServer('user_sign/signin', {}, 'GET')
    if (!reply) return
    // The popup counts today in. Who is refused has signed in before.
    await Promise.all([pelDosignVux(), pelDodailytaskVux()])
    page.isThanking = reply.code === 1
  }

  reloadWhenOld()
  return { page, tasks: shownTasks, loaded: pelDodailytaskVux() }
}
