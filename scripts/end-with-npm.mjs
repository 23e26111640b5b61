/**
 * Ends this process when its parent has ended. On some systems npm ends without ending the processes that it has started, and
 * these would keep the port and the records.
 */
const { ppid: parent, env } = process

if (env.npm_lifecycle_event)
  setInterval(() => process.ppid === parent || process.kill(process.pid, 'SIGTERM'), 500).unref()
