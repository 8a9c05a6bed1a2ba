/*
 * Loads the reports booked on one operation and lets a page change or delete them. The loaded list
 * is the shared state: both actions send their request together with a check that reloads this
 * list and looks the record up again by its id. Success is therefore judged by what the backend
 * has stored, and the toast follows only once `sendAndVerify` has returned without throwing.
 */
import { useSheet } from '@/components/useSheet'
import { sendAndVerify } from '@/kit/booking'
import { askUser } from '@/kit/notices/dialog'
import { toast } from '@/kit/notices/toast'
import { loadOrReload, useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { isAlike } from '@/kit/mergeForm'
import { storedNumber } from '@/utils/decimal'
import { isSameId } from '@/utils/tool'
import { amountText } from './reportTexts'
import { weighing, type Operation, type ReportRecord } from './service'
import type { Amount } from './weighing'

/** The existing reports on an operation. Each one can be changed or deleted. */
export function useReportRecords({ orderCode, processCode, opCode }: Operation) {
  const records = useReply<ReportRecord[]>(
    async () => (await weighing.getRecords({ orderCode, processCode, opCode })).data ?? [],
    [],
  )
  // Reads `records.data` at the time of the call, so after a reload it finds the new state and not
  // the object that was tapped.
  const storedOf = ({ id }: ReportRecord) => records.data.find(storedRecord => isSameId(storedRecord.id, id))

  const { run: remove, busy } = useSubmit(async (record: ReportRecord) => {
    const { operateNum, operateWeight, updateTime } = record
    // The question describes the record, since similar ones may have moved just before the tap.
    const recordText = `${amountText(operateNum, operateWeight)}\n${updateTime ?? ''}`
    if (!(await askUser(`确定删除该报工记录？\n${recordText}`))) return
    // The reload has to come first in the check. If it fails, the check is false, since an old
    // list proves nothing about the removal.
    await sendAndVerify(
      () => weighing.removeRecords([record]),
      async () => (await records.reload()) && !storedOf(record),
    )
    toast('删除成功', { icon: 'success', duration: 2000 })
    await records.reload()
  })

  return {
    records,
    busy,
    remove,
    editing: useSheet<ReportRecord>(),
    async change(record: ReportRecord, { operateNum, operateWeight }: Amount) {
      // Converted once, so that the values sent are the same ones the check compares with.
      const amount = { operateNum: storedNumber(operateNum), operateWeight: storedNumber(operateWeight) }
      await sendAndVerify(
        () => weighing.changeRecord({ id: record.id, ...amount }),
        async () => {
          // After a failed reload, or if the record is gone, both values are undefined instead of
          // the destructuring throwing.
          const { operateNum: num, operateWeight: weight } = ((await records.reload()) && storedOf(record)) || {}
          return isAlike({ operateNum: num, operateWeight: weight }, amount)
        },
      )
      toast('修改成功', { icon: 'success', duration: 2000 })
      void records.reload()
    },
    begin: () => records.ask(),
    renew: () => loadOrReload(records),
  }
}
export type ReportRecords = ReturnType<typeof useReportRecords>
