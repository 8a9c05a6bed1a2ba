/** What came in. Header names are in lower case. */
export interface BackendCall {
  method: string
  /** Without the base address and the query. */
  path: string
  query: Record<string, string>
  headers: Record<string, string>
  /** Parsed JSON, a record of form fields, or nothing. */
  body: unknown
}

export interface BackendAnswer {
  /** 0: the answer gets lost on its way. */
  status: number
  type: string
  body: string | Uint8Array
}

class Answer implements BackendAnswer {
  constructor(
    readonly status: number,
    readonly type: string,
    readonly body: string | Uint8Array,
  ) {}
}

export const isAnswer = (value: unknown): value is BackendAnswer => value instanceof Answer

export const raw = (status: number, type: string, body: string | Uint8Array): BackendAnswer => new Answer(status, type, body)

/** A reply envelope with fields of its own, such as the `message` and `result` of the quality services. */
export const envelope = (fields: object, status = 200) => raw(status, 'application/json', JSON.stringify(fields))

/** A success that says so. */
export const done = (msg: string) => envelope({ code: 200, msg, data: null })

/** A reply that is no success: a failure, or a warning that the user must confirm. */
export const refuse = (code: number, msg: string, more: object = {}) => envelope({ code, msg, data: null, ...more })

/** As if there were no network. */
export const lost = raw(0, '', '')

/** The same answer after a while. */
export const later = (ms: number, answer: unknown) => async () => {
  await new Promise(resolve => setTimeout(resolve, ms))
  return answer
}

/** Anything that is no answer yet is the `data` of a success; a function is asked first. */
export async function settle(answer: unknown, call: BackendCall): Promise<BackendAnswer> {
  if (typeof answer === 'function') return settle(await answer(call), call)
  return isAnswer(answer) ? answer : envelope({ code: 200, msg: '', data: answer ?? null })
}
