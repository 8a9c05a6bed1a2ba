/** A request to the backend. Header names are in lower case. */
export interface BackendCall {
  method: string
  /** Path without the base address and the query. */
  path: string
  query: Record<string, string>
  headers: Record<string, string>
  /** Parsed JSON, a record of form fields, or undefined. */
  body: unknown
}

export interface BackendAnswer {
  /** HTTP status. 0 simulates an answer that is lost on its way. */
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

export const rawAnswer = (status: number, type: string, body: string | Uint8Array): BackendAnswer =>
  new Answer(status, type, body)

/** A reply envelope with custom fields, such as the `message` and `result` of the quality services. */
export const envelope = (fields: object, status = 200) => rawAnswer(status, 'application/json', JSON.stringify(fields))

/** A success with a message for the user. */
export const succeed = (msg: string) => envelope({ code: 200, msg, data: null })

/** A reply other than a success: a failure, or a warning that the user must confirm. */
export const refuse = (code: number, msg: string, more: object = {}) => envelope({ code, msg, data: null, ...more })

/** A lost answer, as without a network. */
export const lostAnswer = rawAnswer(0, '', '')

/** Delays an answer. */
export const later = (ms: number, answer: unknown) => async () => {
  await new Promise(resolve => setTimeout(resolve, ms))
  return answer
}

/** Turns the result of a handler into an answer. Functions are called first; any other value becomes the `data` of a success. */
export async function settle(answer: unknown, call: BackendCall): Promise<BackendAnswer> {
  if (typeof answer === 'function') return settle(await answer(call), call)
  return isAnswer(answer) ? answer : envelope({ code: 200, msg: '', data: answer ?? null })
}
