import { toRaw } from 'vue'
import { refuse } from './notices/toast'
import { ignoreRefusal } from './refused'

interface Turn {
  at: number
  /** What it settles, when later ones build on it. */
  basis?: string
  /** There once the answer has come. False: it came too late. */
  take?: () => unknown
  left?: () => unknown
  end(taken: boolean): void
  ended: Promise<boolean>
}

/** Nothing: there is no answer, and the user was told why. */
type Ask<Answer> = () => Promise<Answer | undefined>

/**
 * What the user does on a form, in his order: he scans and taps faster than services answer. All of these say whether it was
 * taken.
 */
export interface Turns {
  /**
   * Something for the form as it stands now, such as a scanned batch. It is asked for once all is known that it builds on, and
   * taken after what was added before. If that fails, the user is told to scan it again. `left`: he has turned to something else
   * before it was taken.
   */
  add<Answer>(ask: Ask<Answer>, take: (answer: Answer) => unknown, left?: () => unknown): Promise<boolean>
  /** Something that later ones build on, such as a place. What was added before still finds the one before. */
  settle<Answer>(basis: string, ask: Ask<Answer>, take: (answer: Answer) => unknown): Promise<boolean>
  /** It was chosen by hand: labels that are still looked up for it come too late. */
  settled(basis: string): void
  /** Another document or material: with `leave`, what was added before it no longer counts. */
  turn(basis: string, work: (leave: () => void) => Promise<boolean>): Promise<boolean>
  leave(): void
}

/** Whoever scans in a rhythm reads a message only once he pauses. */
const rhythm = 1500

function createTurns(): Turns {
  let started = 0
  let open: Turn[] = []
  /** What the user does while an answer is taken belongs to that answer. */
  let taking: Turn | undefined
  const newest: Record<string, number> = {}
  /** What could not be settled, as long as nothing else was tried, and when the user was told last. */
  const failed = new Set<string>()
  let told = 0

  function begin(basis?: string, left?: () => unknown): Turn {
    let end: Turn['end'] = () => {}
    const ended = new Promise<boolean>(resolve => (end = resolve))
    const turn: Turn = { at: ++started, basis, left, end, ended }
    open.push(turn)
    return turn
  }

  /** Takes the answers whose turn has come: nothing overtakes what was added before it. */
  function goOn() {
    const added = open.findIndex(({ basis }) => !basis)
    const ready = (added < 0 ? open : open.slice(0, added + 1)).find(({ take }) => take)
    if (!ready) return
    open = open.filter(turn => turn !== ready)
    let taken = false
    taking = ready
    try {
      taken = ready.take!() !== false
    } finally {
      taking = undefined
      close(ready, taken)
    }
  }

  function close(turn: Turn, taken = false) {
    open = open.filter(other => other !== turn)
    turn.end(taken)
    goOn()
  }

  async function answer<Answer>(turn: Turn, ask: Ask<Answer>, take: (answer: Answer) => unknown) {
    try {
      const found = await ask()
      if (found !== undefined) turn.take = () => take(found)
    } catch (error) {
      ignoreRefusal(error)
    } finally {
      if (turn.take) goOn()
      else close(turn)
    }
    return turn.ended
  }

  /** Something newer of its kind is known already. */
  const isLate = ({ at, basis }: Turn) => at < (newest[basis!] ?? 0)
  /** Those that are still under way, the newest of each kind. */
  const bases = () => [
    ...new Map(open.filter(turn => turn.basis && !isLate(turn)).map(turn => [turn.basis, turn] as const)).values(),
  ]

  function leave(until = taking?.at ?? started) {
    const gone = open.filter(({ basis, at }) => !basis && at <= until)
    open = open.filter(turn => !gone.includes(turn))
    for (const turn of gone) {
      turn.left?.()
      turn.end(false)
    }
    goOn()
  }

  return {
    async add(ask, take, left) {
      const before = bases()
      const isUnread = failed.size > 0 && performance.now() - told < rhythm
      const turn = begin(undefined, left)
      const known = await Promise.all(before.map(({ ended }) => ended))
      if (!open.includes(turn)) return false
      if (known.every(Boolean) && !isUnread) return answer(turn, ask, take)
      told = performance.now()
      refuse('前一步没有成功，刚才的条码未生效，请重新扫描', { duration: 3000 })
      close(turn)
      return false
    },
    async settle(basis, ask, take) {
      const turn = begin(basis)
      failed.delete(basis)
      const taken = await answer(turn, ask, found => {
        if (isLate(turn)) return false
        newest[basis] = turn.at
        return take(found)
      })
      const isLast = !isLate(turn) && !open.some(other => other.basis === basis && other.at > turn.at)
      if (!taken && isLast) {
        failed.add(basis)
        told = performance.now()
      }
      return taken
    },
    settled(basis) {
      newest[basis] = taking?.at ?? ++started
      failed.delete(basis)
    },
    async turn(basis, work) {
      const turn = begin(basis)
      let done = false
      try {
        done = await work(() => leave(turn.at))
      } finally {
        close(turn, done)
      }
      return done
    },
    leave: () => leave(),
  }
}

const known = new WeakMap<object, Turns>()

/** The turns of a form, or of one line where there are many: each goes its own pace. */
export function turnsOf(subject: object): Turns {
  const key = toRaw(subject)
  if (!known.has(key)) known.set(key, createTurns())
  return known.get(key)!
}
