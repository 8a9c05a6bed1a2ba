export type Query = Record<string, unknown>

// Records and lists travel as JSON, all else as its text. A text that looks like JSON is quoted, so that it stays a text.
const looksLikeJson = /^[{["]/

function writeValue(value: unknown) {
  if (typeof value === 'string' && !looksLikeJson.test(value)) return value
  return typeof value === 'object' || typeof value === 'string' ? JSON.stringify(value) : String(value)
}

/** A broken record counts as absent, so that a screen which needs it can say so. */
function readValue(text: string): unknown {
  if (!looksLikeJson.test(text)) return text
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}

function decode(text: string) {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

export function writeQuery(query: Query) {
  return Object.keys(query)
    .filter(name => query[name] !== undefined && query[name] !== null)
    .map(name => `${encodeURIComponent(name)}=${encodeURIComponent(writeValue(query[name]))}`)
    .join('&')
}

export function readQuery(text: string): Query {
  const query: Query = {}
  for (const pair of text.split('&')) {
    const cut = pair.indexOf('=')
    const value = cut < 0 ? '' : readValue(decode(pair.slice(cut + 1)))
    if (pair && value !== undefined) query[decode(cut < 0 ? pair : pair.slice(0, cut))] = value
  }
  return query
}

/** The absolute path that an address means on the page it is written on: "./selectItem", "../serial/serial", "/pages/…". */
export function absolutePath(path: string, from = '/') {
  const steps = /^\.\.?\//.test(path) ? from.split('/').slice(0, -1) : []
  for (const step of path.split('/')) {
    if (step === '..') steps.pop()
    else if (step && step !== '.') steps.push(step)
  }
  return `/${steps.filter(Boolean).join('/')}`
}

/**
 * Splits an address as menus and screens write it, and adds the fields given apart. They come out as they would from the
 * address itself, so that a page finds the same whether it was opened by another one or by hand.
 */
export function readAddress(address: string, from?: string, query: Query = {}) {
  const cut = address.indexOf('?')
  const path = absolutePath(cut < 0 ? address : address.slice(0, cut), from)
  return { path, query: { ...(cut < 0 ? {} : readQuery(address.slice(cut + 1))), ...readQuery(writeQuery(query)) } }
}

export function writeAddress(path: string, query: Query) {
  const fields = writeQuery(query)
  return fields ? `${path}?${fields}` : path
}
