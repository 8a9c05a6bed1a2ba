import { useChangeButton, useAutoSavedWork } from '@/kit/autoSavedWork'
import { isSameInAnyOrder } from '@/kit/news'
import { isSameId } from '@/utils/tool'
import type { Parameter, ParameterService, ParameterSet, TaskParameters } from './parameters'

export const valuesOf = (list?: Parameter[] | null) =>
  (list ?? []).map(({ paramName, paramValue }) => ({ paramName, paramValue }))

/** Parameter sets of a task. Each new set is saved at once. */
export function useParameterSets(
  service: ParameterService,
  productionOrderCode: string,
  registerOnShow?: Parameters<typeof useAutoSavedWork>[2],
) {
  const autoSavedWork = useAutoSavedWork<TaskParameters>(
    async () => (await service.getParameters({ productionOrderCode })).data,
    {},
    registerOnShow,
  )
  // Typed values stay visible even if reloading fails.
  const parameters = Object.assign(autoSavedWork.work, { hasForm: true })
  const storedSets = () => parameters.data.recordList ?? []

  return {
    parameters,
    change: autoSavedWork.change,
    ...useChangeButton(autoSavedWork),
    storedSets,
    /** Saves a new set. The service expects all other sets along with it. */
    send: (paramList: Parameter[]) =>
      service.saveParameters({
        ...parameters.data,
        productionOrderCode,
        paramList,
        recordList: [...storedSets(), { detailList: paramList }],
      }),
    drop: ({ operateTimes }: ParameterSet) => service.dropParameters({ productionOrderCode, operateTimes }),
    /** Whether a set whose answer was lost has been saved. `setsBefore`: the saved sets at the time of sending. */
    isStored: (list: Parameter[], setsBefore: ParameterSet[]) =>
      storedSets().some(
        set =>
          !setsBefore.some(({ operateTimes }) => isSameId(operateTimes, set.operateTimes)) &&
          isSameInAnyOrder(valuesOf(set.detailList), valuesOf(list)),
      ),
  }
}
