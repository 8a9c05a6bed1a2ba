/**
 * What a call rejects with once the user has been told why it failed. Nobody needs to catch it: the app's error handler
 * knows it and keeps quiet.
 */
export class Refused extends Error {
  name = 'Refused'

  /** The code says that the server answered; without one, nothing is known of what became of the call. */
  constructor(
    message: string,
    readonly code?: number,
  ) {
    super(message)
  }
}

/** Lets a refusal pass, since the user knows already, and throws anything else on. */
export function ignoreRefusal(error: unknown) {
  if (!(error instanceof Refused)) throw error
}

/** The service has answered: it did not take what was sent. */
export const wasRefused = (error: unknown) => error instanceof Refused && error.code !== undefined

/** No answer came: it may have taken it. */
export const wasLost = (error: unknown) => error instanceof Refused && error.code === undefined
