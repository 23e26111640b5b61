/**
 * Told to end, npm and its shell do so at once on some systems, and leave running what they have started. That would keep
 * the port and the records.
 */
const { ppid: parent, env } = process

if (env.npm_lifecycle_event)
  setInterval(() => process.ppid === parent || process.kill(process.pid, 'SIGTERM'), 500).unref()
