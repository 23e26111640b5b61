import { declareTasks } from '../core/tasks.ts'

declareTasks({
  invite: { name: '邀请好友', score: 20, count: 2 },
  video: { name: '观看视频', score: 10, count: 5 },
})
