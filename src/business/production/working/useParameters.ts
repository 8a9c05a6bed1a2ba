import { ref, watch } from 'vue'
import { useKeptWork } from '@/kit/keptWork'
import { toast } from '@/kit/notices/toast'
import { untilAnswered } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { isAlike } from '@/kit/typed'
import { parseTime } from '@/utils/dates'
import { deepClone, isSameId, randomLenNum } from '@/utils/tool'
import { working, type Parameter, type ParameterSet, type TaskParameters } from './service'

/** A set that the user enters. */
export interface EnteredSet {
  row_id: string
  time: string
  detailList: Parameter[]
  /** Once it was sent: the sets that there were before. */
  sentAfter?: ParameterSet[]
  isKept?: boolean
}

export const minuteOf = (time?: string | Date) => parseTime(time, '{y}-{m}-{d} {h}:{i}')

const valuesOf = ({ detailList }: Pick<ParameterSet, 'detailList'>) =>
  (detailList ?? []).map(({ paramName, paramValue }) => ({ paramName, paramValue }))

/** Whether the service has it, though its answer was lost. */
const hasArrived = (set: EnteredSet, now: ParameterSet[]) =>
  !!set.sentAfter &&
  now.some(
    stored =>
      !set.sentAfter!.some(({ operateTimes }) => isSameId(operateTimes, stored.operateTimes)) &&
      isAlike(valuesOf(stored), valuesOf(set)),
  )

/** The parameters with which a task runs. The service keeps each set at once. */
export function useParameters(productionOrderCode: string) {
  const { work, change } = useKeptWork<TaskParameters>(
    async () => (await working.getParameters({ productionOrderCode })).data,
    {},
  )
  // What is typed stays in sight.
  const parameters = Object.assign(work, { holdsWork: true })

  const entered = ref<EnteredSet[]>([])
  function begin() {
    const detailList = deepClone(parameters.data.paramList ?? [])
    entered.value.push({ row_id: randomLenNum(8, true), time: minuteOf(new Date()), detailList })
  }
  watch(
    () => parameters.data,
    ({ paramList, recordList }) => {
      entered.value = entered.value.filter(set => !set.isKept && !hasArrived(set, recordList ?? []))
      if (paramList?.length && !recordList?.length && !entered.value.length) begin()
    },
  )

  const { run, busy } = useSubmit(
    async (send: () => Promise<unknown>) => {
      if (await change(send)) await untilAnswered(parameters)
    },
    [parameters],
  )

  return {
    parameters,
    entered,
    begin,
    busy,
    isTouched: () =>
      entered.value.some(set => !set.isKept && !isAlike(valuesOf(set), valuesOf({ detailList: parameters.data.paramList }))),
    keep: (set: EnteredSet) =>
      run(async () => {
        const { orderCode, processCode, recordList } = parameters.data
        const before = recordList ?? []
        set.sentAfter = before
        const { detailList } = set
        const all = [...before, { detailList }]
        await working.keepParameters({ orderCode, processCode, productionOrderCode, paramList: detailList, recordList: all })
        set.isKept = true
        toast('保存成功', { icon: 'success' })
      }),
    drop: ({ operateTimes }: ParameterSet) =>
      run(async () => {
        await working.dropParameters({ productionOrderCode, operateTimes })
        toast('删除成功', { icon: 'success' })
      }),
  }
}
