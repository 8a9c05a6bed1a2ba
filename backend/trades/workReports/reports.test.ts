/*
 * Runs the path of a report through the request handlers: sending, withdrawing, confirming and
 * repairing bad pieces. `setUp` returns helpers that share one signed-in user and one order, and
 * the tests chain them, since a confirmation needs the pending report that an earlier call has
 * sent. Expected values are read back through the same requests that the pages use, so quantities
 * are checked at the station, the step and the pay. The tests count on fresh data from `setUp`:
 * the second one expects 90 open pieces although the first has used some up.
 */
import { expect, test } from 'vitest'
import type { ConfirmedReport, OrderProcess, ReportRow, StationOrder, StationReports } from '@/pages/standard/workReports/records'
import { asUser } from '../../asUser'

/**
 * Contains `/`, `#` and `&`, which are reserved in URLs, and travels here as a parameter, a query
 * value and a body field.
 */
const code = 'KH-26/07#A&B'

function setUp() {
  const user = asUser('arvelin')
  const ask: typeof user.ask = (path, ...args) => user.ask(`vqlwr/${path}`, ...args)

  /** Rows that a user can report at a station where two steps of the order are done. */
  const rows = (account?: string) =>
    ask<StationOrder[]>('WorkOrders/getWorkInfoListByStation', { resCode: 'GW01', plCode: 'L11' }, account).find(
      ({ orderCode }) => orderCode === code,
    )!.list!
  // Sends the row back as it was received, with the quantities filled in. With an empty
  // `coverAccount` the sender counts as the worker.
  const report = (row: ReportRow, good: number, bad = 0, coverAccount = '') =>
    ask('OperateRecords/submitOperate', [{ ...row, operateNumber: good, unqualifiedNumber: bad }], 'arvelin', {
      workOrderSn: code,
      coverAccount,
    })
  // `fid` is the id of the sender's last report at the station, so the row has to be read again
  // after reporting; a row fetched before has no pending report to withdraw.
  const withdraw = ({ fid }: ReportRow, account?: string) =>
    ask('OperateRecords/cancelOperate', { operateRecordId: fid }, account)

  const steps = () => ask<OrderProcess[]>('WorkOrders/{orderCode}/processBySn', { orderCode: code })
  /** Confirms the pending reports of a step. `more` overrides fields of the request. */
  const confirm = (step: OrderProcess, good: number, bad: number, more: object = {}) => {
    // Reads the pending reports first, because the confirmation sends them back with the
    // quantities under other names: `operateNumber` becomes `operateNumberConfirm`, and
    // `unqualifiedNumber` becomes `operateUnqualifiedNumber`.
    const stations = ask<StationReports[]>('OperateRecords/confirmInfo', { workOrderProcessId: step.id })
    const operateRecords = stations.flatMap(({ operateRecords: reports }) =>
      reports!.map(({ operateNumber, unqualifiedNumber, ...record }) => ({
        ...record,
        operateNumberConfirm: operateNumber,
        operateUnqualifiedNumber: unqualifiedNumber,
      })),
    )
    const body = { orderCode: code, id: step.id, confirmNumber: good, unqualifiedNumber: bad, operateRecordPics: [] }
    // `more` is spread last so that a test can replace the station or the records built above.
    return ask('OperateRecords/confirm', { ...body, assignForm: null, operateRecords, ...more }, 'standard')
  }
  return { ask, rows, report, withdraw, steps, confirm }
}

test('a report waits for the leader, and reduces the open quantity once it is confirmed', () => {
  const { ask, rows, report, withdraw, steps, confirm } = setUp()
  const [row] = rows()
  expect(report(row, 10.1, 0.2)).toBe('报工成功')
  // Still 90 open: a pending report does not use up the quantity until it is confirmed.
  expect(rows()[0]).toMatchObject({ status: 2, lastOperateNumber: 10.1, availableConfirmNum: 90, operateTimes: 1 })
  // A row shows what the asking user has sent, so a colleague sees no report at the same station.
  expect(rows('quondel')[0]).toMatchObject({ status: 1, operateTimes: 0 })
  expect(withdraw(rows()[0])).toBe('撤回成功')
  // The whole row is compared, so withdrawing must leave no trace in the number of reports or the
  // last quantities.
  expect(rows()[0]).toEqual(row)

  report(rows()[0], 20.1, 3)
  const [step, nextStep] = steps()
  const { stationList } = ask<{ stationList: object[] }>('OperateRecords/getStationByProcessCodesForConfirm', {
    processCode: step.code,
    workOrderId: ask<{ id: string }>('WorkOrders/infoBySn', { sn: code }).id,
  })
  expect(confirm(step, 20.1, 3, { assignForm: stationList[0] })).toBe('确认成功')
  // Bad pieces use up the open quantity too: 90 - 20.1 - 3 = 66.9.
  expect(rows()[0]).toMatchObject({ status: 3, operateNumberConfirmSum: 20.1, availableConfirmNum: 66.9 })
  // The next step keeps its own 90. The empty object stands for a third step of which nothing is
  // checked but that it exists.
  expect(steps()).toMatchObject([{ confirmNumber: 20.1, availableConfirmNum: 66.9 }, { availableConfirmNum: 90 }, {}])
  const ordersAtStation = ask<StationOrder[]>('WorkOrders/getWorkInfoListByStation', { resCode: 'GW03', plCode: 'L11' })
  // The assignment carries the 20.1 good pieces, without the 3 bad ones.
  expect(ordersAtStation.find(({ orderCode }) => orderCode === code)!.assignList).toEqual([
    { processName: nextStep.name, count: 20.1, stationName: '总装一号位' },
  ])
})

test('a report that is too large, negative or already pending is refused, and changes nothing', () => {
  const { ask, rows, report, withdraw, steps, confirm } = setUp()
  const [row, other] = rows()
  // Good and bad pieces count together: 90 + 0.01 is just over the limit.
  expect(report(row, 90, 0.01)).toMatch('超过可报工数量90')
  // The sum of 4 would be acceptable, so the sign of each quantity has to be checked by itself.
  expect(report(row, 5, -1)).toBe('报工数量不能小于0')
  expect(report(row, 0)).toBe('报工数量需大于0')
  expect(withdraw(row)).toMatch('没有待确认的报工')
  expect(rows()).toEqual([row, other])

  // A report for a colleague can only be withdrawn by its sender.
  report(row, 60, 0, 'gh2001')
  // The pending report names another worker but has the same sender, and it still blocks a second
  // one from that sender.
  expect(report(row, 1)).toMatch('不能重复报工')
  expect(withdraw(rows()[0], 'quondel')).toBe('只能撤回自己提交的报工')
  const [step] = steps()
  // The confirmation is compared with the open quantity, then with the reports: 91 exceeds 90, 59
  // differs from the 60 good pieces reported, and 1 bad piece was never reported.
  expect(confirm(step, 91, 0)).toMatch('超过可报工数量90')
  expect(confirm(step, 59, 0)).toMatch('数量不一致')
  expect(confirm(step, 60, 1)).toMatch('总数不一致')
  expect(confirm(step, 60, 0, { operateRecords: [] })).toBe('请添加员工')
  expect(rows()[0]).toMatchObject({ status: 2, availableConfirmNum: 90 })
  // Kept from before the confirmation, to show that a confirmed report can no longer be withdrawn
  // by its id.
  const { fid } = rows()[0]
  confirm(step, 60, 0)
  expect(withdraw({ ...row, fid })).toMatch('没有待确认的报工')
  // 90 - 60 leaves 30, so 31 is one too many.
  expect(report(row, 31)).toMatch('超过可报工数量30')

  // The flag is '0' when the steps of the order at this station are all blocked, so its first row
  // has to be refused.
  const blockedOrder = ask<StationOrder[]>('WorkOrders/getWorkInfoListByStation', { resCode: 'GW23', plCode: 'L21' }).find(
    ({ seqControlFlag }) => seqControlFlag === '0',
  )!
  const blockedRows = [{ ...blockedOrder.list![0], operateNumber: 1 }]
  expect(ask('OperateRecords/submitOperate', blockedRows, 'arvelin', { workOrderSn: blockedOrder.orderCode })).toBe(
    '前工序尚未报工',
  )
})

test('a report of bad pieces only can be confirmed, and a repair on the line is paid and reduces their number', () => {
  const { ask, rows, report, steps, confirm } = setUp()
  report(rows()[0], 0, 4)
  // 86 + 4 fits into the open 90, so it is the mismatch with the 0 good pieces reported that
  // causes the refusal.
  expect(confirm(steps()[0], 86, 4)).toMatch('数量不一致')
  expect(confirm(steps()[0], 0, 4)).toBe('确认成功')
  const records = () => ask<ConfirmedReport[]>('OperateRecords/getOperateRecordList', {})
  // Read anew on each call, as repairs change the number of bad pieces.
  const record = () => records().find(entry => entry.orderCode === code)!
  const salary = () => {
    // Wide enough to include the day on which the test runs.
    const period = { startDate: '2000-01-01', endDate: '2100-01-01' }
    const days = ask<{ salary: number }[]>('OperateRecords/summary/salaryByDate', { ...period, account: 'arvelin' })
    return days.reduce((sum, day) => sum + day.salary, 0)
  }
  const repair = (operateType: number, operateCount: number) =>
    ask('OperateRecords/operateUnqualified', { ...record(), operateType, operateCount, operateComment: '' })

  expect(records().every(({ unqualifiedNumber }) => unqualifiedNumber)).toBe(true)
  // Taken after the confirmation, so that the difference below comes from the repairs alone.
  const salaryBefore = salary()
  expect(repair(2, 1)).toBe('处理成功')
  // Type 2 leaves both the number of bad pieces and the pay as they were; type 1 below changes
  // both.
  expect([record().unqualifiedNumber, salary()]).toEqual([4, salaryBefore])
  expect(repair(1, 2)).toBe('处理成功')
  expect(record().unqualifiedNumber).toBe(2)
  // Two pieces add 4.8, thus 2.4 each. The comparison is approximate because the difference of two
  // sums is a floating-point number.
  expect(salary() - salaryBefore).toBeCloseTo(4.8)
  // Refused although the record still shows 2 bad pieces, which fits a limit of 4 - 1 - 2 = 1 that
  // also counts the piece of type 2.
  expect(repair(1, 1.5)).toMatch('不能大于不合格数量')
  expect(repair(1, 0)).toMatch('需大于0')
  // Four repairs were tried, but the two refused ones leave no entry.
  expect(ask('OperateRecords/getOperateUnqualifiedList', record())).toHaveLength(2)
})
