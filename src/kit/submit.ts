import { inject, ref } from 'vue'
import { deepClone } from '@/utils/tool'
import { commitField } from './commitField'
import { hasOpenCalls, showLoadingDuring } from './notices/loading'
import { countShownErrors, showError } from './notices/toast'
import { addBackHandler } from './pages/backLayer'
import { pageKey } from './pages/context'
import type { Page } from './pages/stack'
import { ignoreReportedError } from './reportedError'
import { waitOrRetry, waitForReply, type Reply } from './reply'
import { lastTap, noteTapTargetChange } from './taps'

const runningActions = new WeakMap<Page, number>()
/**
 * Returns a function that tells whether a button of the page is still sending. Its result would otherwise reach whatever the user
 * has turned to on the page.
 */
export function usePageBusy(): () => boolean {
  const page = inject(pageKey, undefined)?.page
  return () => !!page && !!runningActions.get(page)
}

/**
 * A button that sends something. Further taps are ignored until the action ends; with `await toastAndGoBack(…)` in it, until the
 * page is gone. The back key does not leave the page while a call is open, since the user has to see its result.
 *
 * Nothing is sent before the replies in `needs` have come: a tap waits for them, and repeats those that have failed. If that
 * changes what the user sees, or if the record of a form has changed, the user is told to review it and to tap again.
 * `optionalReplies` are handled alike, but if they fail again, the form is sent without them.
 */
export function useSubmit<Args extends unknown[]>(
  action: (...args: Args) => Promise<unknown>,
  needs: Reply<unknown>[] = [],
  optionalReplies: Reply<unknown>[] = [],
) {
  const busy = ref(false)
  const page = inject(pageKey, undefined)?.page

  /** Looked up each time, since a form may add to `needs` later. */
  const replies = () => [...needs, ...optionalReplies]
  /** Optional replies that have failed twice, and are not waited for any more. */
  const skippedReplies = new Set<Reply<unknown>>()
  const missing = () =>
    replies().filter(reply => reply.state === 'asked' || (reply.state === 'failed' && !skippedReplies.has(reply)))
  const isReady = () => !missing().length && !replies().some(({ reloadAndCompare }) => reloadAndCompare)

  /** The shown data of all replies that cannot tell by themselves whether it has changed. */
  const snapshot = () =>
    replies()
      .filter(({ reloadAndCompare, isNeeded }) => !reloadAndCompare && isNeeded !== false)
      .map(({ hasAnswer, data }) => ({ hasAnswer, data: deepClone(data) }))
  type Snapshot = ReturnType<typeof snapshot>

  async function isUnchanged(before: Snapshot) {
    const now = snapshot()
    const hasSameState = ({ hasAnswer }: Snapshot[number], at: number) => hasAnswer === before[at].hasAnswer
    if (now.length !== before.length || !now.every(hasSameState)) return false
    const textOf = (replyStates: Snapshot) => JSON.stringify(replyStates.map(({ data }) => data))
    if (textOf(now) === textOf(before)) return true
    // Loaded only when needed, since the sign-in has to start without it.
    const { hasChanged } = await import('./news')
    return !now.some(({ data }, at) => hasChanged(before[at].data, data))
  }

  /** Waits until no reply is pending, and repeats those that had failed. Returns false if the record of a form has changed. */
  async function untilComplete(): Promise<boolean> {
    const incompleteReplies = missing().filter(({ reloadAndCompare }) => !reloadAndCompare)
    const activeReplies = replies().filter(reply => !skippedReplies.has(reply))
    const [areSeen] = await Promise.all([
      Promise.all(activeReplies.map(async ({ reloadAndCompare }) => (await reloadAndCompare?.()) ?? true)),
      ...incompleteReplies.map(waitOrRetry),
    ])
    // An answer may start further calls.
    const findPending = () => missing().find(({ state }) => state === 'asked')
    for (let pendingReply = findPending(); pendingReply; pendingReply = findPending()) await waitForReply(pendingReply)
    return areSeen.every(Boolean)
  }

  /** Whether the user has seen everything that is about to be sent. If not, they are told to review it and to tap again. */
  async function hasSeen(): Promise<boolean> {
    const failedReplies = missing().filter(({ state }) => state === 'failed')
    const [refusalsBefore, snapshotBefore] = [countShownErrors(), snapshot()]
    const countPanels = () => page?.backHandlers.length ?? 0
    const [panelsBefore, tap] = [countPanels(), lastTap()]
    const areRecordsSeen = await untilComplete()
    // A scan before the tap may open a panel after it. One that the user has opened by a tap does not count.
    const hasNewPanel = countPanels() > panelsBefore && lastTap() === tap
    const isSame = (await isUnchanged(snapshotBefore)) && areRecordsSeen && !hasNewPanel
    const missingReplies = missing()
    const hasNewRefusal = countShownErrors() > refusalsBefore
    if (!missingReplies.length && !hasNewRefusal && isSame) return true
    // A message that was shown meanwhile says more.
    const hasFailed = missingReplies.some(({ state }) => state === 'failed')
    if (!hasFailed && !hasNewRefusal) showError('内容刚刚更新，请核对后再提交', { duration: 2500 })
    for (const reply of missingReplies)
      if (optionalReplies.includes(reply) && failedReplies.includes(reply)) skippedReplies.add(reply)
    return false
  }

  async function run(...args: Args) {
    if (busy.value) return
    busy.value = true
    const tap = lastTap()
    const countRunning = (more: number) => page && runningActions.set(page, (runningActions.get(page) ?? 0) + more)
    countRunning(1)
    // The back key is held back during the check, too: otherwise the form would be sent after the user has left.
    let isChecking = true
    const release = page && addBackHandler(page, () => isChecking || hasOpenCalls())
    try {
      const canSend = commitField() && (isReady() || (await showLoadingDuring(hasSeen())))
      isChecking = false
      if (canSend) await action(...args)
    } catch (error) {
      ignoreReportedError(error)
    } finally {
      release?.()
      busy.value = false
      countRunning(-1)
      // The action may have changed what is below the finger, such as from one item to the next.
      if (tap) noteTapTargetChange(tap)
    }
  }

  return { run, busy }
}
