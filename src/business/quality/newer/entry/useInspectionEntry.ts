import { ref } from 'vue'
import { useSheet } from '@/components/useSheet'
import { askUser } from '@/kit/notices/dialog'
import { refuse } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useSubmit } from '@/kit/submit'
import { useItemEntry } from '../../entry/useItemEntry'
import type { InspectionEdition } from '../edition'
import { batchOf } from '../kinds'
import { itemEntry } from '../links'
import type { Inspection } from '../records'
import type { SendResult } from '../results/useVerdict'
import { listOf, sentInspection, type EntryWay, type InspectionStep } from '../rows'
import { inspectionSource } from './source'
import { useHandIn } from './useHandIn'

/** An inspection, or one period of a patrol, entered by its items or by its samples. */
export function useInspectionEntry(edition: InspectionEdition) {
  const { query, leaveWith } = usePage(itemEntry)
  const isPeriod = query.type === 'ipqc'
  const way = ref<EntryWay>('item')

  const source = inspectionSource(edition, query.id, isPeriod)
  const entry = useItemEntry<Inspection, InspectionStep, EntryWay>({
    ...source,
    leaveEmpty() {
      // Without samples it can still be entered by its items. Only a period is opened from its list, without a page between.
      if (way.value === 'item') void leaveWith('', { pages: isPeriod ? 1 : 2, delay: 0 })
      refuse('没有可检验项目')
    },
  })
  void entry.open(way.value)

  async function switchWay() {
    if (!(await askUser('填报模式不同，切换后需要重新录入检验数据', '是否切换填报模式'))) return
    way.value = way.value === 'item' ? 'sample' : 'item'
    source.forget()
    await entry.open(way.value)
  }

  const handIn = useHandIn(edition, async () => {
    const steps = (await source.load(way.value))?.steps ?? []
    // Of a sample, nothing says that it is bad but that it stays open.
    const bad = steps.filter(({ item, result, isDone }) => (item ? result === '2' : !isDone))
    return bad.map(({ item, name }) => [item?.record.itemCode, name].filter(Boolean).join(' '))
  })
  /** What the inspector says of the whole. */
  const form = useSheet<Inspection & { isShown: boolean }>()
  const entered = () => sentInspection(entry.task.value!, entry.steps.value, way.value)

  const { run: submit, busy } = useSubmit(
    async () => {
      if (!(await entry.finish())) return
      if (entry.steps.value.some(({ isDone }) => !isDone)) return refuse('还有待检项未填写，请在检验项中查看')
      const isShown = !!(await edition.service.skipsResultForm()).data
      const isBad = !isPeriod && entry.steps.value.some(({ result }) => result === '2')
      if (isShown && !isBad) return handIn.submit({ ...entered(), isShown })
      const result = entered()
      form.open({ ...result, batchNum: batchOf(result, query.dataInfo), isShown })
    },
    [],
    [entry.reply],
  )

  return {
    entry,
    way,
    switchWay,
    source,
    submit,
    busy,
    form,
    /** What was entered goes along, whatever the form knows of it. */
    submitForm: ((result, wasKept) =>
      handIn.submit(
        { ...form.subject, ...result, [listOf[way.value]]: form.subject![listOf[way.value]] },
        wasKept,
      )) satisfies SendResult,
    bad: handIn.bad,
    isPeriod,
    /** A period belongs to a patrol, which says what is inspected. */
    about: () => query.dataInfo ?? entry.task.value,
  }
}

export type InspectionWork = ReturnType<typeof useInspectionEntry>
