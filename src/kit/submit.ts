import { inject, ref } from 'vue'
import { deepClone } from '@/utils/tool'
import { leaveField } from './leaveField'
import { isWaiting, showing } from './notices/loading'
import { refusalsTold, refuse } from './notices/toast'
import { holdBack } from './pages/backLayer'
import { pageKey } from './pages/context'
import type { Page } from './pages/stack'
import { ignoreRefusal } from './refused'
import { untilAnswered, untilSettled, type Reply } from './reply'
import { lastTap, noteChange } from './taps'

const underWay = new WeakMap<Page, number>()
/** Says whether a button of the page is at work: what came of it would reach whatever the user has turned to on the page. */
export function usePageBusy(): () => boolean {
  const page = inject(pageKey, undefined)?.page
  return () => !!page && !!underWay.get(page)
}

/**
 * A button that sends something. Further taps are ignored until the action ends; with `await leaveWith(…)` in it, until the
 * page is gone. Nor does the back key leave the page while a call is open: the user has to learn what came of it. Nothing is
 * sent before the replies that it depends on have come: a tap waits for them, or asks again for a failed one. Where that brings news,
 * the user is told to look at what came and to tap once more. So he is where a record of a form has changed since he saw it. `wishes`
 * are treated alike, but when they fail again he goes on without.
 */
export function useSubmit<Given extends unknown[]>(
  action: (...given: Given) => Promise<unknown>,
  needs: Reply<unknown>[] = [],
  wishes: Reply<unknown>[] = [],
) {
  const busy = ref(false)
  const page = inject(pageKey, undefined)?.page

  /** A form may learn late what it needs, so they are looked up each time. */
  const all = () => [...needs, ...wishes]
  /** Wishes that have failed twice. */
  const givenUp = new Set<Reply<unknown>>()
  const missing = () => all().filter(reply => reply.state === 'asked' || (reply.state === 'failed' && !givenUp.has(reply)))
  const isReady = () => !missing().length && !all().some(({ confirmSeen }) => confirmSeen)

  /** What the user sees of those that cannot say by themselves whether it still holds. */
  const shown = () =>
    all()
      .filter(({ confirmSeen, isNeeded }) => !confirmSeen && isNeeded !== false)
      .map(({ isKnown, data }) => ({ isKnown, data: deepClone(data) }))
  type Shown = ReturnType<typeof shown>

  async function isAsBefore(before: Shown) {
    const now = shown()
    const isThere = ({ isKnown }: Shown[number], at: number) => isKnown === before[at].isKnown
    if (now.length !== before.length || !now.every(isThere)) return false
    const said = (them: Shown) => JSON.stringify(them.map(({ data }) => data))
    if (said(now) === said(before)) return true
    // The sign-in has to do without.
    const { isNews } = await import('./news')
    return !now.some(({ data }, at) => isNews(before[at].data, data))
  }

  /** Ends when nothing is on its way any more. What had failed was then asked for once more. False: the record of a form has changed. */
  async function untilThere(): Promise<boolean> {
    const late = missing().filter(({ confirmSeen }) => !confirmSeen)
    const records = all().filter(reply => !givenUp.has(reply))
    const [areSeen] = await Promise.all([
      Promise.all(records.map(async ({ confirmSeen }) => (await confirmSeen?.()) ?? true)),
      ...late.map(untilAnswered),
    ])
    // What came may lead to further questions.
    const asked = () => missing().find(({ state }) => state === 'asked')
    for (let next = asked(); next; next = asked()) await untilSettled(next)
    return areSeen.every(Boolean)
  }

  /** Whether the user has seen all that he is about to send. Else he is told to look at what came, and to tap once more. */
  async function hasSeen(): Promise<boolean> {
    const failed = missing().filter(({ state }) => state === 'failed')
    const [told, before] = [refusalsTold(), shown()]
    const panels = () => page?.layers.length ?? 0
    const [panelsBefore, tap] = [panels(), lastTap()]
    const areRecordsSeen = await untilThere()
    // What was scanned before the tap may open a panel after it, where the user has opened none himself.
    const hasOpened = panels() > panelsBefore && lastTap() === tap
    const isSame = (await isAsBefore(before)) && areRecordsSeen && !hasOpened
    const open = missing()
    const isTold = refusalsTold() > told
    if (!open.length && !isTold && isSame) return true
    // What he was told of it meanwhile says more.
    const isFailed = open.some(({ state }) => state === 'failed')
    if (!isFailed && !isTold) refuse('内容刚刚更新，请核对后再提交', { duration: 2500 })
    for (const reply of open) if (wishes.includes(reply) && failed.includes(reply)) givenUp.add(reply)
    return false
  }

  async function run(...given: Given) {
    if (busy.value) return
    busy.value = true
    const tap = lastTap()
    const count = (more: number) => page && underWay.set(page, (underWay.get(page) ?? 0) + more)
    count(1)
    // Whoever left while it is looked up what he has seen would have it sent after all.
    let isLooking = true
    const release = page && holdBack(page, () => isLooking || isWaiting())
    try {
      const mayGo = leaveField() && (isReady() || (await showing(hasSeen())))
      isLooking = false
      if (mayGo) await action(...given)
    } catch (error) {
      ignoreRefusal(error)
    } finally {
      release?.()
      busy.value = false
      count(-1)
      // Such as the next item, where the button of this one was.
      if (tap) noteChange(tap)
    }
  }

  return { run, busy }
}
