import { ignoreReportedError } from '@/kit/reportedError'

/** Longest delay in milliseconds that users do not notice. */
const unnoticedDelay = 300
/**
 * How long a check stays valid, in milliseconds. With a shorter time, users would wait for an answer they just had. With a longer
 * one, changes of colleagues would be overwritten unseen.
 */
const validity = 2000

/**
 * Checks whether the page still shows what the service has, before changes are sent. Inspectors save some hundred times a day, so
 * on a slow network the check already runs while they type, and the tap on a button uses its answer if it is recent enough.
 * `requestCheck` resolves to whether nothing has changed. `asksAtTap`: on a fast network, always check again at the tap.
 */
export function createChangeCheck(requestCheck: () => Promise<boolean>, asksAtTap = false) {
  let duration = 0
  let confirmedAt = -Infinity
  let pendingCheck: Promise<boolean> | undefined
  const age = () => Date.now() - confirmedAt
  const isValid = () => age() <= (asksAtTap && duration <= unnoticedDelay ? duration : Math.max(duration, validity))

  async function track(answer: Promise<boolean>) {
    const startedAt = Date.now()
    const check = answer.catch(error => {
      ignoreReportedError(error)
      return false
    })
    pendingCheck = check
    const isUnchanged = await check
    // Only the newest check counts.
    if (pendingCheck !== check) return isUnchanged
    pendingCheck = undefined
    duration = Date.now() - startedAt
    confirmedAt = isUnchanged ? Date.now() : -Infinity
    return isUnchanged
  }

  return {
    /** Uses a request of the page itself as a check. */
    track,
    /** Starts a check while the user types, if the network is slow. */
    prefetch: () => void (duration > unnoticedDelay && !pendingCheck && age() > validity / 2 && track(requestCheck())),
    /** Waits for a valid check, before something is sent. False if something has changed, or if the check failed. */
    async isUnchanged() {
      if (!isValid()) await pendingCheck
      return isValid() || track(requestCheck())
    },
  }
}
