import { validatenull } from '@/utils/tool'

/**
 * For a form over a document that can be changed until somebody hands it in, which changes its state. A new document has none until it
 * is stored, and some services never say it. `listed`: its state in the list from which it was opened, where it may have been handed in since.
 */
export function untilHandedIn<Stored>(isRead: boolean, stateOf: (stored: Stored) => unknown, listed?: unknown) {
  let first = listed
  return {
    phaseOf(stored: Stored) {
      const state = stateOf(stored)
      if (validatenull(state)) return !isRead
      first ??= state
      return !isRead && String(state) === String(first)
    },
    closed: '单据已提交，不能再修改',
    isToChange: !isRead,
  }
}
