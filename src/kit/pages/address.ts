export type Query = Record<string, unknown>

// Records and lists travel as JSON, all else as its text. A text that looks like JSON is quoted, so that it stays a text.
const looksLikeJson = /^[{["]/

function writeValue(value: unknown) {
  if (typeof value === 'string' && !looksLikeJson.test(value)) return value
  return typeof value === 'object' || typeof value === 'string' ? JSON.stringify(value) : String(value)
}

/** A damaged record reads as undefined, so that a screen which needs it can say so. */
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
    const equalsSign = pair.indexOf('=')
    const value = equalsSign < 0 ? '' : readValue(decode(pair.slice(equalsSign + 1)))
    if (pair && value !== undefined) query[decode(equalsSign < 0 ? pair : pair.slice(0, equalsSign))] = value
  }
  return query
}

/** Resolves a path against the page on which it is written: "./selectItem", "../serial/serial", "/pages/…". */
export function absolutePath(path: string, from = '/') {
  const steps = /^\.\.?\//.test(path) ? from.split('/').slice(0, -1) : []
  for (const step of path.split('/')) {
    if (step === '..') steps.pop()
    else if (step && step !== '.') steps.push(step)
  }
  return `/${steps.filter(Boolean).join('/')}`
}

/**
 * Splits an address of a menu or a screen into path and query, and adds the fields of `query`. These are converted as if they
 * stood in the address, so that a page gets the same values however it was opened.
 */
export function readAddress(address: string, from?: string, query: Query = {}) {
  const questionMark = address.indexOf('?')
  const path = absolutePath(questionMark < 0 ? address : address.slice(0, questionMark), from)
  return {
    path,
    query: { ...(questionMark < 0 ? {} : readQuery(address.slice(questionMark + 1))), ...readQuery(writeQuery(query)) },
  }
}

export function writeAddress(path: string, query: Query) {
  const fields = writeQuery(query)
  return fields ? `${path}?${fields}` : path
}
