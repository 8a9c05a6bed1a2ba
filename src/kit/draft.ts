import { computed, onBeforeMount, reactive, ref, watch } from 'vue'
import { deepClone } from '@/utils/tool'
import { showError } from './notices/toast'
import { wasPromptedRecently, hasChanged } from './news'
import { useUnsaved, type Question } from './pages/unsaved'
import { usePage } from './pages/usePage'
import { waitForReply, useReply } from './reply'
import { trackChanges } from './trackChanges'
import { hasConflict, mergeForm, type FieldGroups } from './mergeForm'

interface DraftOptions<Stored, Draft> {
  /** Contents of the form until the record is loaded. */
  start?: Draft
  /**
   * Phase of the record in which it can be edited, such as its state; a falsy one makes the form read-only. What was typed in
   * another phase is dropped.
   */
  phaseOf?: (stored: Stored) => unknown
  /** Called after a loaded record has been merged into the form. */
  onLoaded?: (stored: Stored) => unknown
  /** Identifies a line where the service gives no ids, or new ones with each save. Default: the id. */
  keyOf?: (line: never) => unknown
  /**
   * Groups of fields that depend on one another, such as a quantity and its price. Once the user has changed one of them, the
   * whole group keeps the values of the form.
   */
  fieldGroups?: FieldGroups
  /**
   * Fields that change by themselves, such as the available stock: they are updated, but need no review before the form is sent.
   */
  ignoredFields?: readonly string[]
  /** Message for the user when somebody else has submitted the record meanwhile, and the form becomes read-only. */
  closedMessage?: string
  /**
   * The user opens the form to edit the record: `closedMessage` is shown also if it was submitted before that, as with an
   * outdated list.
   */
  isForEditing?: boolean
  /** Closes the form, where it is only a panel on a page. */
  closePanel?: () => unknown
  /** Question before unsaved work is lost, where the page has its own wording. */
  leaveQuestion?: Question
  /** Calls a handler each time the form comes into sight. Default: each time its page does. */
  registerOnShow?: (handler: () => unknown) => unknown
}

/** A copy of the form without its files: a photo whose upload ends after the tap is the user's own. */
function withoutFiles(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(withoutFiles).filter(entry => entry !== undefined)
  if (typeof value !== 'object' || value === null) return value
  if ('filePath' in value) return undefined
  return Object.fromEntries(Object.entries(value).map(([name, field]) => [name, withoutFiles(field)]))
}

/**
 * A form that edits a record of a service. The record is loaded each time the form comes into sight, and again before the form is
 * sent, and merged into it: what the user has typed stays. The user is asked before unsaved work is lost.
 */
export function useDraft<Stored, Draft extends object>(
  load: () => Promise<Stored | null | undefined>,
  draftOf: (stored: Stored) => Draft,
  {
    start,
    phaseOf = () => true,
    onLoaded,
    closedMessage,
    isForEditing = false,
    keyOf,
    fieldGroups,
    ignoredFields = [],
    closePanel,
    leaveQuestion,
    registerOnShow = usePage().onShow,
  }: DraftOptions<Stored, Draft> = {},
) {
  const draft = reactive(start ?? {}) as Draft
  /** Contents of the form as the service has them: the base of the merge. */
  let base = {} as Draft
  const { isTouched, markUnchanged, fillSilently } = trackChanges(() => draft)
  /** Fields whose changes need no review. Lines get their ids only when they are stored. */
  const unreviewedFields = ['id', ...ignoredFields]
  /** Phase of the last loaded record. */
  let phase: unknown
  /** Whether the form can be edited, which it can also before the first record is loaded. */
  const isOpen = ref(true)
  /** The last loaded record. `isOwn`: it says what the user has sent or typed, and so needs no review. */
  let last: { record: Stored; isOwn: boolean } | undefined
  /** The page itself reloads the record, such as after deleting a line: it is merged even if it has not changed. */
  let isOwnReload = false
  /** The form has been saved, and the record not loaded since: it will say what was sent. */
  let isJustSaved = false
  /** The user has typed 7 where a colleague has saved 5 meanwhile: the 7 stays, and the user has not been told of the 5 yet. */
  let hasUnseenConflict = false
  /** When the user was last told to review what has changed. */
  let lastPromptAt = -Infinity

  const reply = useReply<Stored | null>(load, null, loadedRecord => {
    if (last && !isOwnReload && !hasChanged(last.record, loadedRecord)) return
    const wasEditable = last ? phase : isForEditing
    // A copy, since typing must not change the loaded record.
    const loadedDraft = deepClone(draftOf(loadedRecord))
    const nextPhase = phaseOf(loadedRecord)
    const wasTouched = isUnsaved()
    const [isFirst, isSaved, record] = [!last, isJustSaved, deepClone(loadedRecord)]
    isOwnReload = isJustSaved = false
    // Input from another phase, such as before a colleague submitted the record, gives way to what is stored.
    if (!nextPhase || nextPhase !== phase) base = deepClone(draft)
    const previousBase = base
    mergeForm(draft, previousBase, loadedDraft, keyOf, fieldGroups)
    base = deepClone(loadedDraft)
    markUnchanged(wasTouched ? base : draft)
    if (wasEditable && !nextPhase && closedMessage && !isSaved) showError(closedMessage, { duration: 3000 })
    phase = nextPhase
    isOpen.value = !!nextPhase
    onLoaded?.(loadedRecord)
    // If the answer to the user's own save was lost, the record says what they have typed.
    last = { record, isOwn: isSaved || (wasTouched && !hasChanged(base, draft, unreviewedFields)) }
    hasUnseenConflict ||=
      !isFirst &&
      wasTouched &&
      hasConflict(draft, previousBase, base, (one, other) => !hasChanged(one, other, ignoredFields), keyOf)
  })

  watch(
    () => reply.state === 'answered' && !reply.data,
    isGone => {
      if (!isGone || !phase) return
      showError('该记录已被删除', { duration: 3000 })
      last = phase = undefined
      isOpen.value = false
    },
    { flush: 'sync' },
  )

  const { ask: loadFirst, reload } = reply
  // Loaded after the setup of the page, since `onLoaded` may use any part of it.
  onBeforeMount(() => registerOnShow(() => void (reply.state === 'none' ? loadFirst() : reload())))

  /** Reloads the record, and returns whether the user has seen everything that is about to be sent. */
  async function reloadAndCompare() {
    if (reply.state === 'none') return true
    const [recordBefore, formBefore, phaseBefore] = [last, withoutFiles(draft), phase]
    if (reply.state !== 'asked') await reload()
    // The reload failed. The next tap reports an unseen conflict.
    if (!(await waitForReply(reply))) return false
    const isSame = (one: unknown, other: unknown) => !hasChanged(one, other, unreviewedFields)
    const isSameRecord =
      last === recordBefore || last?.isOwn || (!!last && !!recordBefore && isSame(recordBefore.record, last.record))
    const isAsBefore = isSameRecord && isSame(formBefore, withoutFiles(draft))
    // A conflict is reported each time, and so is a change of phase. Anything else is reported once within two minutes.
    const isSeen = !hasUnseenConflict && (isAsBefore || (wasPromptedRecently(lastPromptAt) && phase === phaseBefore))
    hasUnseenConflict = false
    if (!isSeen) lastPromptAt = Date.now()
    return isSeen
  }

  /** Loads what may be another record, of which the user has been told nothing yet. */
  function loadRecord() {
    last = undefined
    lastPromptAt = -Infinity
    return loadFirst()
  }
  function reloadRecord() {
    isOwnReload = true
    return reload()
  }
  const stored = Object.assign(reply, { hasForm: true, reloadAndCompare, ask: loadRecord, reload: reloadRecord })

  /**
   * Removes entries from the form and from the merge base, such as a line that was deleted at the service. Entered again, it then
   * counts as new.
   */
  function forgetDeleted(remove: (form: Draft) => unknown) {
    fillSilently(() => remove(draft))
    remove(base)
  }

  const isUnsaved = () => !!phase && isTouched()
  /**
   * Marks the form as saved, as it is now or as it was when it was sent. To be called before the page is left, which takes a
   * moment.
   */
  function markSaved(savedDraft: Draft = draft) {
    base = deepClone(savedDraft)
    isJustSaved = true
    hasUnseenConflict = false
    markUnchanged(savedDraft)
  }
  return {
    stored,
    draft,
    /** Whether the form can be edited. */
    isOpen: computed(() => isOpen.value),
    isUnsaved,
    /** Whether the service has everything in the form, also what the page itself has filled in. */
    isStored: () => !hasChanged(base, draft),
    markSaved,
    /** Whether a colleague has changed a value over which the user has typed, and the user has not been told yet. */
    hasNewConflict: () => hasUnseenConflict,
    /** Applies a change that the page makes by itself, which does not count as unsaved work. */
    fill: fillSilently,
    forgetDeleted,
    leave: useUnsaved(isUnsaved, closePanel, leaveQuestion),
  }
}
