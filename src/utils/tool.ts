function isPlainRecord(value: unknown): value is Record<string, unknown> {
  if (typeof value !== 'object' || value === null) return false
  const prototype: unknown = Object.getPrototypeOf(value)
  return prototype === Object.prototype || prototype === null
}

/**
 * Whether a value is empty for the server, as the texts "null" and "undefined" are, too. Numbers, dates and booleans never are.
 */
export function validatenull(value: unknown): boolean {
  if (value instanceof Date) return false
  if (typeof value === 'object' && value !== null) return Object.keys(value).length === 0
  return value === undefined || value === null || value === '' || value === 'null' || value === 'undefined'
}

/** Whether a field is empty. 0 is a value. */
export const isNull = (value: unknown) => value === false || validatenull(value)

/** Whether two ids name the same record: some services send ids as numbers, others as digits. False if one is missing. */
export const isSameId = (one: unknown, other: unknown) => one != null && one !== '' && String(one) === String(other)

/** An independent copy of records, lists and dates. What else they hold, such as files, is shared. */
export function deepClone<Value>(value: Value): Value
export function deepClone(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(entry => deepClone<unknown>(entry))
  if (value instanceof Date) return new Date(value)
  if (isPlainRecord(value)) return Object.fromEntries(Object.entries(value).map(([name, field]) => [name, deepClone(field)]))
  return value
}

/** The entries of the second list whose key is not in the first: 1 and "1" are the same. */
export function deWeight<Key extends PropertyKey, Entry extends Partial<Record<Key, unknown>>>(
  first: readonly Partial<Record<Key, unknown>>[],
  second: readonly Entry[],
  key: Key,
): Entry[] {
  const firstKeys = new Set(first.map(entry => String(entry[key])))
  return second.filter(entry => !firstKeys.has(String(entry[key])))
}

const characters = '0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ'

/** A random key for an entry of a list in a document. */
export const randomKey = () => 1000 * Math.random()

/** A random key for a row: digits, with the flag letters too. */
export const randomLenNum = (length: number, withLetters = false) =>
  Array.from({ length }, () => characters[Math.floor(Math.random() * (withLetters ? characters.length : 10))]).join('')

/**
 * Adds lines to a form, each with its own `row_id`. Of lines with the same key only the first is kept, so the key must identify
 * the line: a batch or a stock record, not a material that may occur twice.
 */
export function addLines<Line extends { row_id?: string }>(
  lines: Line[],
  newLines: readonly Omit<Line, 'row_id'>[],
  keyOf: (line: Line) => unknown,
): void {
  const usedKeys = new Set(lines.map(keyOf))
  for (const entry of newLines) {
    const line = { ...entry, row_id: randomLenNum(5, true) } as Line
    const key = keyOf(line)
    if (!usedKeys.has(key)) lines.push(line)
    usedKeys.add(key)
  }
}

/** All nodes of a tree in one list, each before its children. */
export const treeToArray = <Node extends { children?: Node[] | null }>(tree: readonly Node[]): Node[] =>
  tree.flatMap(node => [node, ...treeToArray(node.children ?? [])])

/** The column of a field. */
export const findObject = <Column extends { prop?: string }>(columns: readonly Column[], prop: string) =>
  columns.find(column => column.prop === prop)

/** Whether a text is a multiplication such as "1.2*0.8*2": the volume of a piece by its sides. */
export const cubicMeterRule = (text: unknown) => /^\s*\d+(\.\d+)?\s*(\*\s*\d+(\.\d+)?\s*)+$/.test(String(text))

type UrlParams = Record<string, string | number | boolean | null | undefined>

/**
 * Query parameters for an address outside the app, without "?"; pages are opened with `openPage`. Missing values are left out.
 */
export const splicingUrlParams = (params: UrlParams) =>
  Object.entries(params)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(String(value))}`)
    .join('&')

/**
 * Like `splicingUrlParams`, with "?" and without fields that are empty, false or 0. An empty text for a record without fields.
 */
export function packageParams(params?: UrlParams | null): string {
  const fields = isPlainRecord(params) ? Object.entries(params) : []
  return fields.length ? `?${splicingUrlParams(Object.fromEntries(fields.filter(([, value]) => value)))}` : ''
}

export interface FormSource {
  prop: string
  type?: string
  /** Default for an empty field. */
  value?: unknown
  /** Also copies the fields that `fillField` and `fillFields` name. */
  external?: boolean
  fillField?: string
  fillFields?: string[]
}

function normalise(value: unknown, type?: string, fallback: unknown = '') {
  if (value === undefined || value === null || value === '') return fallback
  return type === 'number' && !Number.isNaN(Number(value)) ? Number(value) : value
}

/** A form filled from a record: the fields of the columns, or without columns all fields. */
export function setForm(data: unknown, columns: readonly FormSource[] = []): Record<string, unknown> | undefined {
  if (!isPlainRecord(data)) return void console.error('setForm方法传入data数据类型错误')
  const sources = columns.length ? columns : Object.keys(data).map((prop): FormSource => ({ prop }))
  const form: Record<string, unknown> = {}
  for (const { prop, type, value, external, fillField, fillFields = [] } of sources) {
    form[prop] = normalise(data[prop], type, value)
    if (external) for (const name of [fillField, ...fillFields]) if (name) form[name] = normalise(data[name])
  }
  return form
}
