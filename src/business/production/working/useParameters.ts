/*
 * Manages the parameter sets that a user is still entering, next to those already saved for the
 * task. `addSet` makes a draft from the task's parameters, `save` sends it, and the watcher
 * removes it when newly loaded data arrives and the draft counts as saved.
 */
import { ref, watch } from 'vue'
import { isSameInAnyOrder } from '@/kit/news'
import { askUser } from '@/kit/notices/dialog'
import { toast } from '@/kit/notices/toast'
import { parseTime } from '@/utils/dates'
import { deepClone, randomLenNum } from '@/utils/tool'
import type { Parameter, ParameterSet } from '../common/parameters'
import { useParameterSets, valuesOf } from '../common/useParameterSets'
import { working } from './service'

/** Parameter set that the user is entering. */
interface EnteredSet {
  row_id: string
  time: string
  detailList: Parameter[]
  /** Saved sets at the time this one was sent. Undefined before that. */
  setsBefore?: ParameterSet[]
  isAccepted?: boolean
}

export const minuteOf = (time?: string | number | Date) => parseTime(time, '{y}-{m}-{d} {h}:{i}')

/** Parameter sets of a task. Several new sets can be entered at a time. */
export function useParameters(productionOrderCode: string) {
  const savedParameters = useParameterSets(working, productionOrderCode)
  const { parameters, storedSets, run, busy } = savedParameters

  const newSets = ref<EnteredSet[]>([])
  function addSet() {
    // Each draft needs its own copy. Shared entries would let typing change the loaded defaults,
    // and `isTouched` would then find no difference.
    const detailList = deepClone(parameters.data.paramList ?? [])
    newSets.value.push({ row_id: randomLenNum(8, true), time: minuteOf(new Date()), detailList })
  }
  // A draft without `setsBefore` was never sent, so it stays even if a stored set has the same
  // values.
  const isSaved = ({ isAccepted, setsBefore, detailList }: EnteredSet) =>
    isAccepted || (!!setsBefore && savedParameters.isStored(detailList, setsBefore))
  watch(
    () => parameters.data,
    ({ paramList }) => {
      // Saved drafts go first, since the next line adds an empty set only if no draft is left.
      newSets.value = newSets.value.filter(set => !isSaved(set))
      if (paramList?.length && !storedSets().length && !newSets.value.length) addSet()
    },
  )

  return {
    parameters,
    newSets,
    addSet,
    busy,
    isTouched: () =>
      newSets.value.some(
        set => !set.isAccepted && !isSameInAnyOrder(valuesOf(set.detailList), valuesOf(parameters.data.paramList)),
      ),
    save: (set: EnteredSet) =>
      run(async () => {
        // Must be noted before sending, so that a set that arrived although its answer was lost
        // can be told from older ones.
        set.setsBefore = storedSets()
        await savedParameters.send(set.detailList)
        set.isAccepted = true
        toast('保存成功', { icon: 'success' })
      }),
    async drop(set: ParameterSet) {
      if (!(await askUser('确定要删除此数据？'))) return
      await run(async () => {
        await savedParameters.drop(set)
        toast('删除成功', { icon: 'success' })
      })
    },
  }
}
