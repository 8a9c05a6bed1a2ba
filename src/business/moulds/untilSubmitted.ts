import { validatenull } from '@/utils/tool'

/**
 * Options of `useDraft` for a document that can be changed until it is submitted, which changes its state. New documents have no
 * state, and some services never send it. `listedState`: state in the list from which the document was opened. It may have changed
 * since.
 */
export function untilSubmitted<Stored>(isReadOnly: boolean, stateOf: (record: Stored) => unknown, listedState?: unknown) {
  let openState = listedState
  return {
    phaseOf(record: Stored) {
      const state = stateOf(record)
      if (validatenull(state)) return !isReadOnly
      openState ??= state
      return !isReadOnly && String(state) === String(openState)
    },
    closedMessage: '单据已提交，不能再修改',
    isForEditing: !isReadOnly,
  }
}
