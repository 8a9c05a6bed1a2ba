import { ref } from 'vue'
import { useSheet } from '@/components/useSheet'
import { askUser } from '@/kit/notices/dialog'
import { showError } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useSubmit } from '@/kit/submit'
import { useItemEntry } from '../../entry/useItemEntry'
import type { InspectionEdition } from '../edition'
import { batchOf } from '../kinds'
import { itemEntry } from '../links'
import type { Inspection } from '../records'
import type { SendResult } from '../results/useVerdict'
import { listOf, inspectionBody, type EntryMode, type InspectionStep } from '../rows'
import { inspectionSource } from './source'
import { useHandIn } from './useHandIn'

/** Entry of an inspection, or of one period of a patrol, by items or by samples. */
export function useInspectionEntry(edition: InspectionEdition) {
  const { query, toastAndGoBack } = usePage(itemEntry)
  const isPeriod = query.type === 'ipqc'
  const mode = ref<EntryMode>('item')

  const source = inspectionSource(edition, query.id, isPeriod)
  const entry = useItemEntry<Inspection, InspectionStep, EntryMode>({
    ...source,
    leaveEmpty() {
      // Without samples, the inspection can still be entered by items. Two pages are closed for an inspection, which was opened
      // from its detail page.
      if (mode.value === 'item') void toastAndGoBack('', { pages: isPeriod ? 1 : 2, delay: 0 })
      showError('没有可检验项目')
    },
  })
  void entry.open(mode.value)

  async function switchMode() {
    if (!(await askUser('填报模式不同，切换后需要重新录入检验数据', '是否切换填报模式'))) return
    mode.value = mode.value === 'item' ? 'sample' : 'item'
    source.forget()
    await entry.open(mode.value)
  }

  const handIn = useHandIn(edition, async () => {
    const steps = (await source.load(mode.value))?.steps ?? []
    // Samples have no result: a bad one is not marked as done.
    const badSteps = steps.filter(({ item, result, isDone }) => (item ? result === '2' : !isDone))
    return badSteps.map(({ item, name }) => [item?.record.itemCode, name].filter(Boolean).join(' '))
  })
  /** Panel for the overall result. */
  const form = useSheet<Inspection & { isShown: boolean }>()
  const enteredInspection = () => inspectionBody(entry.task.value!, entry.steps.value, mode.value)

  const { run: submit, busy } = useSubmit(
    async () => {
      if (!(await entry.finish())) return
      if (entry.steps.value.some(({ isDone }) => !isDone)) return showError('还有待检项未填写，请在检验项中查看')
      const isShown = !!(await edition.service.skipsResultForm()).data
      const isBad = !isPeriod && entry.steps.value.some(({ result }) => result === '2')
      if (isShown && !isBad) return handIn.submit({ ...enteredInspection(), isShown })
      const result = enteredInspection()
      form.open({ ...result, batchNum: batchOf(result, query.dataInfo), isShown })
    },
    [],
    [entry.reply],
  )

  return {
    entry,
    mode,
    switchMode,
    source,
    submit,
    busy,
    form,
    /** Submits the result. The items or samples are always those that were entered, not those that the form has loaded. */
    submitForm: ((result, markSaved) =>
      handIn.submit(
        { ...form.subject, ...result, [listOf[mode.value]]: form.subject![listOf[mode.value]] },
        markSaved,
      )) satisfies SendResult,
    badNames: handIn.badNames,
    isPeriod,
    /** Inspection whose basic data is shown: for a period, that of its patrol. */
    basicData: () => query.dataInfo ?? entry.task.value,
  }
}

export type InspectionWork = ReturnType<typeof useInspectionEntry>
