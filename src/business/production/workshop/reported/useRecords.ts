import { useSheet } from '@/components/useSheet'
import { sendAndVerify } from '@/kit/booking'
import { askUser } from '@/kit/notices/dialog'
import { showError, toast } from '@/kit/notices/toast'
import { usePagedList } from '@/kit/pagedList'
import { useSubmit } from '@/kit/submit'
import { firstFailure } from '@/utils/rules'
import { isSameId } from '@/utils/tool'
import type { Shortage } from '../report/shortage'
import { changedRecord, saysAlready, type Changed, type RecordDraft } from './change'
import type { RecordEdition } from './edition'
import type { ReportBatch, ReportRecord } from './records'
import type { RecordQuery } from './service'
import { useRecordForm } from './useRecordForm'

const recordIn = (batches: ReportBatch[], { id }: ReportRecord) =>
  batches.flatMap(({ details }) => details ?? []).find(stored => isSameId(stored.id, id))

/**
 * Report records, which can be corrected and deleted. `loadRows`: query for the rows of the list, if that differs from the one of
 * the edition.
 */
export function useRecords(edition: RecordEdition, query: () => RecordQuery, loadRows = edition.find) {
  const { service, find, rules, shortageIn } = edition
  const shortage = useSheet<Shortage>()
  const list = usePagedList(query, loadRows, 8)
  /** Finds the current state of a record. Later reports may have pushed it out of the list. */
  async function findCurrent(record: ReportRecord) {
    const { productionOrderCode } = record
    const listedRecord = recordIn(list.rows, record)
    if (listedRecord || !productionOrderCode) return listedRecord
    return recordIn((await find({ keyword: '', productionOrderCode, pageNo: 1, pageSize: 200 }))?.list ?? [], record)
  }

  const reloadRecord = async (record: ReportRecord) => ((await list.refresh()) ? findCurrent(record) : undefined)
  const form = useRecordForm(edition, reloadRecord)

  const { run: remove, busy } = useSubmit(async (record: ReportRecord) => {
    form.giveUp()
    const { id, matName, mainQuantity, mainQuantityName } = record
    // The question names the record, since records look alike, and may have moved just before the tap.
    const description = `${matName ?? ''} ${Number(mainQuantity) || 0} ${mainQuantityName ?? ''}`
    if (!(await askUser(`您是否删除此次报工入库？删除后记录将不再保留\n${description}`))) return
    await sendAndVerify(
      () => service.deleteRep({ id }),
      async () => (await list.refresh()) && !(await findCurrent(record)),
    )
    toast('删除成功')
    await list.refresh()
  })

  /** Sends a correction. Returns false if the form has to stay open. */
  async function change(draft: RecordDraft): Promise<boolean> {
    const fault = firstFailure(rules, { ...form.subject!, draft })
    if (fault) {
      showError(fault)
      return false
    }
    if (!(await list.refresh())) return false
    const record = await findCurrent(form.subject!.record)
    if (!record) showError('列表中已没有该记录，请重新查找')
    if (!record || form.mergeChanges(record, draft)) return false
    const changed: Changed = { record, draft, before: form.subject!.draft }
    const reply = await sendAndVerify(
      () => service.updateRep(changedRecord(changed)),
      async () => {
        const currentRecord = (await list.refresh()) && (await findCurrent(changed.record))
        return !!currentRecord && saysAlready(currentRecord, changed)
      },
    )
    if (reply && reply.code !== 200) {
      const missing = shortageIn(reply)
      if (missing) shortage.open(missing)
      else showError(reply.msg || '操作失败')
      return false
    }
    toast(reply?.msg || '操作成功')
    void list.refresh()
    return true
  }

  return { edition, list, busy, remove, change, shortage, form }
}
export type Records = ReturnType<typeof useRecords>
