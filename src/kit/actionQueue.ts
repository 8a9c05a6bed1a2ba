import { toRaw } from 'vue'
import { showError } from './notices/toast'
import { ignoreReportedError } from './reportedError'

interface Turn {
  position: number
  /** What the turn decides for later ones, such as "place". Undefined for an entry that builds on it. */
  basis?: string
  /** Applies the answer, and is set once that has come. Returns false if it came too late. */
  applyAnswer?: () => unknown
  onDrop?: () => unknown
  end(isApplied: boolean): void
  outcome: Promise<boolean>
}

/** Undefined if there is no answer, and the user has been told why. */
type Ask<Answer> = () => Promise<Answer | undefined>

/**
 * A queue of what the user does on a form, since people scan and tap faster than services answer: answers are applied in the
 * order of the scans, not in that of their arrival. The promises tell whether the answer was applied.
 */
export interface ActionQueue {
  /**
   * Looks up an entry for the form as it is now, such as a scanned batch. The call is sent once everything is known on which the
   * entry builds, and its answer is applied after those of earlier entries. If something it builds on has failed, the user is
   * told to scan it again. `onDrop` is called if the user turns to something else before the answer is applied.
   */
  addEntry<Answer>(ask: Ask<Answer>, apply: (answer: Answer) => unknown, onDrop?: () => unknown): Promise<boolean>
  /** Looks up something on which later entries build, such as a place. Entries added before still use the previous one. */
  lookUpBasis<Answer>(basis: string, ask: Ask<Answer>, apply: (answer: Answer) => unknown): Promise<boolean>
  /** Notes that the user has chosen a basis by hand, such as a place: answers to earlier scans of it are ignored. */
  chooseBasis(basis: string): void
  /** Switches to another document or material. `work` calls `dropEntries` to drop the entries that were added before. */
  switchBasis(basis: string, work: (dropEntries: () => void) => Promise<boolean>): Promise<boolean>
  /** Drops all entries that are not applied yet, since the user has turned to something else. */
  dropEntries(): void
}

/** Milliseconds in which a user who keeps scanning has not read a message yet. */
const unreadTime = 1500

function createActionQueue(): ActionQueue {
  let lastPosition = 0
  let openTurns: Turn[] = []
  /** The turn whose answer is being applied. What the user has done meanwhile belongs to it. */
  let currentTurn: Turn | undefined
  const newestPositions: Record<string, number> = {}
  /** What could not be looked up, until it is tried again, and when the user was last told so. */
  const failedBases = new Set<string>()
  let lastMessageAt = 0

  function begin(basis?: string, onDrop?: () => unknown): Turn {
    let end: Turn['end'] = () => {}
    const outcome = new Promise<boolean>(resolve => (end = resolve))
    const turn: Turn = { position: ++lastPosition, basis, onDrop, end, outcome }
    openTurns.push(turn)
    return turn
  }

  /** Applies the next answer whose turn has come. No entry overtakes one that was added before it. */
  function applyNext() {
    const firstEntry = openTurns.findIndex(({ basis }) => !basis)
    const nextTurn = (firstEntry < 0 ? openTurns : openTurns.slice(0, firstEntry + 1)).find(({ applyAnswer }) => applyAnswer)
    if (!nextTurn) return
    openTurns = openTurns.filter(turn => turn !== nextTurn)
    let isApplied = false
    currentTurn = nextTurn
    try {
      isApplied = nextTurn.applyAnswer!() !== false
    } finally {
      currentTurn = undefined
      close(nextTurn, isApplied)
    }
  }

  function close(turn: Turn, isApplied = false) {
    openTurns = openTurns.filter(other => other !== turn)
    turn.end(isApplied)
    applyNext()
  }

  async function lookUp<Answer>(turn: Turn, ask: Ask<Answer>, apply: (answer: Answer) => unknown) {
    try {
      const answer = await ask()
      if (answer !== undefined) turn.applyAnswer = () => apply(answer)
    } catch (error) {
      ignoreReportedError(error)
    } finally {
      if (turn.applyAnswer) applyNext()
      else close(turn)
    }
    return turn.outcome
  }

  /** Whether something newer of the same kind counts already: the answer to a later scan, or a choice by hand. */
  const isLate = ({ position, basis }: Turn) => position < (newestPositions[basis!] ?? 0)
  /** The lookups for which new entries have to wait: the newest of each kind. */
  const pendingBases = () => [
    ...new Map(openTurns.filter(turn => turn.basis && !isLate(turn)).map(turn => [turn.basis, turn] as const)).values(),
  ]

  function dropEntriesUpTo(lastDropped = currentTurn?.position ?? lastPosition) {
    const droppedTurns = openTurns.filter(({ basis, position }) => !basis && position <= lastDropped)
    openTurns = openTurns.filter(turn => !droppedTurns.includes(turn))
    for (const turn of droppedTurns) {
      turn.onDrop?.()
      turn.end(false)
    }
    applyNext()
  }

  return {
    async addEntry(ask, apply, onDrop) {
      const basesBefore = pendingBases()
      const isUnread = failedBases.size > 0 && performance.now() - lastMessageAt < unreadTime
      const turn = begin(undefined, onDrop)
      const outcomes = await Promise.all(basesBefore.map(({ outcome }) => outcome))
      if (!openTurns.includes(turn)) return false
      if (outcomes.every(Boolean) && !isUnread) return lookUp(turn, ask, apply)
      lastMessageAt = performance.now()
      showError('前一步没有成功，刚才的条码未生效，请重新扫描', { duration: 3000 })
      close(turn)
      return false
    },
    async lookUpBasis(basis, ask, apply) {
      const turn = begin(basis)
      failedBases.delete(basis)
      const isApplied = await lookUp(turn, ask, value => {
        if (isLate(turn)) return false
        newestPositions[basis] = turn.position
        return apply(value)
      })
      const isLast = !isLate(turn) && !openTurns.some(other => other.basis === basis && other.position > turn.position)
      if (!isApplied && isLast) {
        failedBases.add(basis)
        lastMessageAt = performance.now()
      }
      return isApplied
    },
    chooseBasis(basis) {
      newestPositions[basis] = currentTurn?.position ?? ++lastPosition
      failedBases.delete(basis)
    },
    async switchBasis(basis, work) {
      const turn = begin(basis)
      let isDone = false
      try {
        isDone = await work(() => dropEntriesUpTo(turn.position))
      } finally {
        close(turn, isDone)
      }
      return isDone
    },
    dropEntries: () => dropEntriesUpTo(),
  }
}

const queuesByForm = new WeakMap<object, ActionQueue>()

/** The queue of a form, or of one of its lines where there are many: each has its own pace. */
export function actionQueueOf(subject: object): ActionQueue {
  const key = toRaw(subject)
  if (!queuesByForm.has(key)) queuesByForm.set(key, createActionQueue())
  return queuesByForm.get(key)!
}
