import type { WebSocket } from 'ws'
import type { Office } from '../office.ts'

/** Sends a phone the push messages for its alias and its tags, and text messages. */
export function push(office: Office, line: WebSocket, { searchParams }: URL) {
  const [alias, tags] = ['alias', 'tags'].map((name) => searchParams.get(name) ?? '')
  const leave = office.phones.listen(alias, (event) => line.send(JSON.stringify(event)), tags.split(','))
  line.on('close', leave)
}
