/**
 * Error that needs no further handling, since the user has been told unless the call was silent. Nobody has to catch it: the
 * app's error handler ignores it.
 */
export class ReportedError extends Error {
  name = 'Refused'

  /** `code` comes from the answer of the service. Without one the call may have taken effect. */
  constructor(
    message: string,
    readonly code?: number,
  ) {
    super(message)
  }
}

/** Ignores an error of which the user knows already, and rethrows any other. */
export function ignoreReportedError(error: unknown) {
  if (!(error instanceof ReportedError)) throw error
}

/** Whether the service has answered, and refused the call. */
export const isRefusedByService = (error: unknown) => error instanceof ReportedError && error.code !== undefined

/** Whether no answer came, so that the call may have taken effect. */
export const hasNoAnswer = (error: unknown) => error instanceof ReportedError && error.code === undefined
