import type Connection from 'libsql'
import type { Column } from './salvage.ts'

/* Older servers kept each list as one text, cut into pieces. */

/** A part of the text of a list, or under no name of all the rest of a slice. */
export interface Piece {
  slice: string
  version: number
  list: string
  text: string
}

const textOf = (column: Column) => column?.toString() ?? ''

export const pieceOf = ([slice, version, list, , text]: Column[]): Piece => ({
  ...{ slice: textOf(slice), version: Number(version), list: textOf(list), text: textOf(text) },
})

/** Whether a row of a damaged file is a piece. */
export const isPiece = ({ length, 2: version }: Column[]) => length === 6 && typeof version === 'number'

const query = `
  SELECT CAST(slice AS BLOB), version, CAST(list AS BLOB), number, CAST(text AS BLOB)
  FROM pieces ORDER BY slice, version, list, number`

export function readPieces(connection: Connection.Database): Piece[] {
  const isThere = connection.prepare("SELECT 1 FROM sqlite_schema WHERE name = 'pieces'").get()
  return isThere ? (connection.prepare(query).raw().all() as Column[][]).map(pieceOf) : []
}

/** Under a list's name with this mark lie the entries that could never change again. */
const mark = ' settled'

function parse(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return
  }
}

/** What an older server kept of a slice. */
export interface Former {
  slice: string
  version: number
  data: unknown
  /** Texts that can't be read. */
  unreadable: string[]
}

function joined(texts: Map<string, string>): Pick<Former, 'data' | 'unreadable'> {
  const lists: Record<string, unknown[]> = {}
  const unreadable: string[] = []
  let rest: unknown
  for (const [name, text] of texts) {
    const isSettled = name.endsWith(mark)
    const list = isSettled ? name.slice(0, -mark.length) : name
    const value = parse(isSettled ? `[${text}]` : text)
    if (!list && value) rest = value
    else if (!Array.isArray(value)) unreadable.push(text)
    else lists[list] = isSettled ? [...value, ...(lists[list] ?? [])] : [...(lists[list] ?? []), ...value]
  }
  return { data: Array.isArray(rest) ? rest : { ...(rest as object), ...lists }, unreadable }
}

/** Puts the slices together again. */
export function slicesIn(pieces: Piece[]): Former[] {
  const found = new Map<string, Pick<Piece, 'slice' | 'version'> & { texts: Map<string, string> }>()
  for (const { slice, version, list, text } of pieces) {
    const name = `${slice} ${version}`
    if (!found.has(name)) found.set(name, { slice, version, texts: new Map() })
    const { texts } = found.get(name)!
    texts.set(list, (texts.get(list) ?? '') + text)
  }
  return [...found.values()].map(({ texts, ...slice }) => ({ ...slice, ...joined(texts) }))
}
