import { ref, watch } from 'vue'
import { isSameInAnyOrder } from '@/kit/news'
import { askUser } from '@/kit/notices/dialog'
import { toast } from '@/kit/notices/toast'
import { parseTime } from '@/utils/dates'
import { deepClone, randomLenNum } from '@/utils/tool'
import type { Parameter, ParameterSet } from '../common/parameters'
import { useKeptParameters, valuesOf } from '../common/useKeptParameters'
import { working } from './service'

/** A set that the user enters. */
interface EnteredSet {
  row_id: string
  time: string
  detailList: Parameter[]
  /** Once it was sent: the sets that there were before. */
  sentAfter?: ParameterSet[]
  isKept?: boolean
}

export const minuteOf = (time?: string | number | Date) => parseTime(time, '{y}-{m}-{d} {h}:{i}')

/** The parameters with which a task runs. Several sets may be entered at a time. */
export function useParameters(productionOrderCode: string) {
  const kept = useKeptParameters(working, productionOrderCode)
  const { parameters, setsNow, run, busy } = kept

  const entered = ref<EnteredSet[]>([])
  function begin() {
    const detailList = deepClone(parameters.data.paramList ?? [])
    entered.value.push({ row_id: randomLenNum(8, true), time: minuteOf(new Date()), detailList })
  }
  const isDone = ({ isKept, sentAfter, detailList }: EnteredSet) =>
    isKept || (!!sentAfter && kept.hasArrived(detailList, sentAfter))
  watch(
    () => parameters.data,
    ({ paramList }) => {
      entered.value = entered.value.filter(set => !isDone(set))
      if (paramList?.length && !setsNow().length && !entered.value.length) begin()
    },
  )

  return {
    parameters,
    entered,
    begin,
    busy,
    isTouched: () =>
      entered.value.some(set => !set.isKept && !isSameInAnyOrder(valuesOf(set.detailList), valuesOf(parameters.data.paramList))),
    keep: (set: EnteredSet) =>
      run(async () => {
        set.sentAfter = setsNow()
        await kept.send(set.detailList)
        set.isKept = true
        toast('保存成功', { icon: 'success' })
      }),
    async drop(set: ParameterSet) {
      if (!(await askUser('确定要删除此数据？'))) return
      await run(async () => {
        await kept.drop(set)
        toast('删除成功', { icon: 'success' })
      })
    },
  }
}
