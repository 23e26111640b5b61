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
  /** The server's distance from UTC, in minutes. Days begin at the server's midnight. */
  zone?: Value
}

/** The fields of all tasks in one record. Each task has its own names for them. */
type TaskFields = Record<string, Value | undefined>

/** For each task: the names of its fields in the record, the text of its button, and the button's action. */
const tasks = [
  {
    shown: 'share',
    img: 'shareimg',
    title: 'share_title',
    intro: 'share_jie',
    score: 'share_jifen',
    done: 'yingyong',
    buttonText: '去分享',
    go: openPosters,
  },
  {
    shown: 'browse',
    img: 'liuimg',
    title: 'liu_title',
    intro: 'liu_jie',
    score: 'lian_jifen',
    done: 'readNum',
    buttonText: '去浏览',
    go: showHome,
  },
  {
    shown: 'fans',
    img: 'fansimg',
    title: 'fans_title',
    intro: 'fans_jie',
    score: 'fans_jifen',
    done: 'yaofen',
    buttonText: '去邀请',
    go: openPosters,
  },
]

/** The daily sign-in, the days of this week, and the tasks below them. */
export function useDailySign() {
  const sign = useResource<SignRecord>('user_sign/index')
  const taskFields = useResource<TaskFields>('daily_task/index', {}, { start: 'call' })
  const pelDosignVux = sign.load
  const pelDodailytaskVux = taskFields.load
  const page = reactive({
    sign: computed(() => sign.data),
    /** Whether the server has said if the user has signed in today. */
    isKnown: computed(() => !isUnknown(sign)),
    taskFields: computed(() => taskFields.data ?? {}),
    /** Whether the popup after a sign-in is open. */
    isThanking: false,
    signIn,
  })

  const shownTasks = computed(() =>
    tasks
      .filter(({ shown }) => isOn(page.taskFields[shown]))
      .map(({ img, title, intro, score, done, buttonText, go }) => {
        const [picture, name, about] = [img, title, intro].map((field) => String(page.taskFields[field] ?? ''))
        const status = Number(page.taskFields[done] === 'yes')
        const task: TaskItem = { img: picture, title: name, intro: about, score: page.taskFields[score] ?? 0, status }
        return { task, buttonText, go }
      }),
  )

  async function signIn() {
    const reply = await callServer('user_sign/signin', {}, 'GET')
    if (!reply) return
    // The popup shows the number of days including today. If the server refuses, the user has signed in today already,
    // and the page shows that.
    await Promise.all([pelDosignVux(), pelDodailytaskVux()])
    page.isThanking = reply.code === 1
  }

  reloadWhenOld()
  return { page, tasks: shownTasks, loaded: pelDodailytaskVux() }
}
