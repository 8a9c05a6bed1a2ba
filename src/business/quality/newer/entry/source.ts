import type { aside } from '@/api/request'
import { decimal, reserveDecimal } from '@/utils/decimal'
import { isGiven } from '@/utils/judgeValue'
import { missingEntry } from '../../entry/steps'
import type { EntrySource } from '../../entry/useItemEntry'
import type { InspectionEdition } from '../edition'
import type { Inspection, ItemStandard } from '../records'
import { listOf, sentResults, stepsOf, type EntryWay, type InspectionStep } from '../rows'
import { withProgress } from './progress'

/** No more exact than its item wants it. */
function rounded(value: string, { unitMeasure }: ItemStandard) {
  const places = value.split('.')[1]?.length ?? 0
  if (!isGiven(unitMeasure) || places <= Number(unitMeasure)) return value
  return decimal(reserveDecimal(value, Number(unitMeasure))).toFixed()
}

/** The items and samples of an inspection, or of one period of a patrol, and how far they are. */
export function inspectionSource(
  { service, written = rounded, defectsFor = inspType => ({ inspType }) }: InspectionEdition,
  id: string,
  isPeriod: boolean,
) {
  const getDetail = isPeriod
    ? { item: service.getPeriodItems, sample: service.getPeriodSamples }
    : { item: service.getItems, sample: service.getSamples }
  const getProgress = async (way: EntryWay, how?: typeof aside) => {
    const asked = isPeriod
      ? service.getPeriodProgress({ id }, how)
      : service.getProgress({ id, type: way === 'item' ? '1' : '2' }, how)
    return (await asked).data
  }
  const saveResults = isPeriod ? service.savePeriodResults : service.saveResults

  /** Asked for once, since only the progress changes. */
  const details = new Map<EntryWay, Inspection>()

  const source: Omit<EntrySource<Inspection, InspectionStep, EntryWay>, 'leaveEmpty'> = {
    async load(way, how) {
      const list = listOf[way]
      const [detail, progress] = await Promise.all([
        details.get(way) ?? getDetail[way]({ id }).then(({ data }) => data),
        getProgress(way, how),
      ])
      if (!detail) return null
      details.set(way, detail)
      const task = { ...detail, id: detail.id ?? id, [list]: withProgress(detail[list] ?? [], progress?.[list]) }
      return { task, steps: stepsOf(task, way, isPeriod) }
    },
    async save(step) {
      const itemResults = sentResults(step)
      const reply = await saveResults({ id, itemResults })
      // A progress may say no more than how far each item is.
      const records = details.get(step.item ? 'item' : 'sample')?.[step.item ? 'inspItems' : 'inspSamples'] ?? []
      const record = records.find((each, at) => String(each.id ?? at) === step.id)
      if (record) Object.assign(record, { itemResults })
      return reply
    },
    faultOf: missingEntry,
    written: (value, { record }) => written(value, record),
    defectsOf: async inspType => (await service.getDefects(defectsFor(inspType))).data ?? undefined,
  }
  return { ...source, forget: () => details.clear() }
}
