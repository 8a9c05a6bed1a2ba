/*
 * Handles what workers do themselves: bind to stations, send and withdraw reports, and ask for an
 * inspection. Incoming ids are first resolved to the stored order, step and station, and a request
 * that names an unknown one is refused before anything changes. Bindings are kept in an array
 * shared through `workReports`, while the rules for sending and withdrawing lie with `reports`,
 * whose fault text is turned into the reply by `resultReply`.
 */
import type { Binding, InspectionRequest, SentReport } from '@/pages/standard/workReports/service'
import { succeed, refuse } from '../../answers'
import type { Trade, UserCall } from '../../factory'
import { reportRow } from './views'

/**
 * Missing, empty or unreadable input becomes 0, and text such as '3.5' becomes 3.5. Negative
 * numbers pass, so callers have to check the sign.
 */
const numberOf = (value: unknown) => Number(value) || 0

/** Reply to a change: a refusal if there is a fault, else a success with a message. */
export const resultReply = (fault: string | undefined, success: string) => (fault ? refuse(400, fault) : succeed(success))

/** Reports of the workers. */
export const ownReports: Trade = ({ inspections, workReports }) => {
  const { findOrder, stepOf, reports, staff, isStaff, bindings } = workReports

  /** Order, step and station of a row. Undefined if one of them is unknown. */
  function placeOf({ processId, stationId }: Pick<SentReport, 'processId' | 'stationId'>) {
    // The id is turned into text for the lookup, whatever type the request carried.
    const orderStep = stepOf(String(processId))
    // Searched among the stations of this step, so a station that belongs to another step counts
    // as unknown.
    const station = orderStep?.step.stations.find(({ id }) => id === stationId)
    return orderStep && station && { ...orderStep, station }
  }
  // Compares the account as well, so a user finds only their own bindings. The result is -1 if
  // there is none.
  const bindingIndexOf = ({ user }: UserCall, { processId, stationId }: Binding) =>
    bindings.findIndex(
      ({ account, step, station }) => account === user.account && step.id === processId && station.id === stationId,
    )

  return {
    'vqlwr/OperateRecords/recordSumByProcessStation': ({ workOrderSn }: { workOrderSn: string }, { user }) =>
      bindings
        .filter(({ account, order }) => account === user.account && order.orderCode === workOrderSn)
        .map(({ order, step, station }) => reportRow(workReports, user.account, order, step, station)),
    'vqlwr/OperateRecords': (rows: Binding[], call) => {
      const places = rows.map(placeOf)
      // All rows are resolved before the first one is stored, so one unknown place leaves the
      // bindings unchanged. The length is checked because `every` is true for an empty list.
      if (!places.length || !places.every(Boolean)) return refuse(400, '工序或工位不存在')
      places.forEach((place, at) => {
        // Searched again for each row, so a place that is already bound, or listed twice in the
        // request, is not added a second time.
        if (bindingIndexOf(call, rows[at]) < 0) bindings.push({ ...place!, account: call.user.account })
      })
      return succeed('绑定成功')
    },
    'vqlwr/OperateRecords/cancle': (row: Binding, call) => {
      const at = bindingIndexOf(call, row)
      if (at < 0) return refuse(400, '未绑定该工位')
      const { step, station } = bindings[at]
      // Goes by the sender, so a pending report sent for a colleague also keeps the binding.
      // Pending reports of others at the station do not matter.
      const hasPending = reports
        .pendingReportsOf(step)
        .some(({ sentBy, station: { id } }) => sentBy === call.user.account && id === station.id)
      if (hasPending) return succeed('有报工待确认，不能取消绑定')
      bindings.splice(at, 1)
      return succeed('取消绑定成功')
    },

    'vqlwr/OperateRecords/submitOperate': ([row]: SentReport[], { user, query }) => {
      // An empty list leaves `row` undefined, which ends in the same refusal as an unknown place.
      const place = row && placeOf(row)
      // The step must belong to the order named in the query; otherwise the quantities would be
      // booked on a different order than the page shows.
      if (!place || place.order.orderCode !== query.workOrderSn) return refuse(400, '工序或工位不存在')
      // `||` rather than `??`, because the page may send an empty account when users report for
      // themselves.
      const operator = query.coverAccount || user.account
      if (!isStaff(operator)) return refuse(400, '报工人不存在')
      const good = numberOf(row.operateNumber)
      const bad = numberOf(row.unqualifiedNumber)
      const sentBy = user.account
      // Limits, signs and duplicates are judged by `send`, which returns a message if it refuses
      // the report.
      return resultReply(reports.send({ ...place, operator, sentBy, good, bad, remark: row.remark ?? '' }), '报工成功')
    },
    'vqlwr/OperateRecords/cancelOperate': ({ operateRecordId }: { operateRecordId: string }, { user }) =>
      resultReply(reports.withdraw(operateRecordId, user.account), '撤回成功'),

    'vqlwr/OperateRecords/createForFirstPatrol': (
      { productionNo, processId, checkType, checkNum }: InspectionRequest,
      { user },
    ) => {
      const order = findOrder(productionNo)
      const step = order?.steps.find(({ id }) => id === processId)
      if (!order || !step) return refuse(400, '工单或工序不存在')
      if (!(numberOf(checkNum) > 0)) return refuse(400, '申请检验数量需大于0')
      // Compared with the open quantity of the whole step, not of one station. With 30 open
      // pieces, 30 can be requested but 31 cannot.
      if (numberOf(checkNum) > reports.openOf(order, step)) return refuse(400, '不可大于可报工单数量')
      const more = { productionWorkNo: order.orderCode, batchNum: numberOf(checkNum) }
      inspections.order(user, checkType === 'firstCheck' ? 5 : 4, order.materialNo, more)
      return succeed('申请检验成功')
    },

    'permission/Users/All': () => ({ list: staff, total: staff.length }),
    'permission/Users/list/{tenant}/wrReporter': () => staff.map(({ account, realName }) => ({ account, realName })),
  }
}
