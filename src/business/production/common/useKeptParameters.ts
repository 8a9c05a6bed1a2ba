import { useChangeButton, useKeptWork } from '@/kit/keptWork'
import { isSameInAnyOrder } from '@/kit/news'
import { isSameId } from '@/utils/tool'
import type { Parameter, ParameterService, ParameterSet, TaskParameters } from './parameters'

export const valuesOf = (list?: Parameter[] | null) =>
  (list ?? []).map(({ paramName, paramValue }) => ({ paramName, paramValue }))

/** The parameters with which a task runs. The service keeps each set at once. */
export function useKeptParameters(
  service: ParameterService,
  productionOrderCode: string,
  whenShown?: Parameters<typeof useKeptWork>[2],
) {
  const kept = useKeptWork<TaskParameters>(async () => (await service.getParameters({ productionOrderCode })).data, {}, whenShown)
  // What is typed stays in sight.
  const parameters = Object.assign(kept.work, { holdsWork: true })
  const setsNow = () => parameters.data.recordList ?? []

  return {
    parameters,
    change: kept.change,
    ...useChangeButton(kept),
    setsNow,
    /** The service wants all other sets back with the new one. */
    send: (paramList: Parameter[]) =>
      service.keepParameters({
        ...parameters.data,
        productionOrderCode,
        paramList,
        recordList: [...setsNow(), { detailList: paramList }],
      }),
    drop: ({ operateTimes }: ParameterSet) => service.dropParameters({ productionOrderCode, operateTimes }),
    /** Whether the service has a set whose answer was lost. `before`: the sets that there were when it was sent. */
    hasArrived: (list: Parameter[], before: ParameterSet[]) =>
      setsNow().some(
        set =>
          !before.some(({ operateTimes }) => isSameId(operateTimes, set.operateTimes)) &&
          isSameInAnyOrder(valuesOf(set.detailList), valuesOf(list)),
      ),
  }
}
