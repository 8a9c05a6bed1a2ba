/*
 * Books reports on the steps of work orders, lists them, and approves or withdraws them. A request
 * is resolved to orders and steps, converted by reportFields and handed to the book, which checks
 * quantities and returns a text if it rejects them. Stored reports become rows through
 * reportViews, which the reports without a work order use as well. Approval is final here: it sets
 * confirmedBy, and cancelRecord then refuses.
 */
import type { OrderReportQuery, WorkOrderReport } from '@/business/workOrders/records'
import type { AllocatedProcess } from '@/pages/arvelin/workOrders/records'
import { refuse } from '../../answers'
import type { Factory, Trade } from '../../factory'
import type { Person } from '../../people'
import { inProduction } from '../../workOrders/orders'
import type { WorkReport } from '../../workOrders/reports'
import { unknownOrder } from './orders'
import { reportFields, type ReportBody } from './reportFields'

type OrderReport = ReportBody & Pick<WorkOrderReport, 'orderCode' | 'orderProcessId'> & { allocationData?: AllocatedProcess[] }

/** Returns a function that converts a report into a row of a list. */
export const reportViews =
  ({ reports }: Factory['workOrders']) =>
  (report: WorkReport, user: Person) => ({
    id: report.id,
    processName: report.step.processName,
    operateTime: report.createdTime,
    repWorkContent: report.shares.map(({ name }) => name).join('、'),
    recordStatus: report.confirmedBy ? 2 : 1,
    recordStatusName: report.confirmedBy ? '已审批' : '已报工',
    userPermissionFlag: [report.sentBy, ...report.shares.map(({ account }) => account)].includes(user.account),
    controlFlag: (!report.order || report.order.status === inProduction) && !reports.isUsed(report),
    number: report.good + report.bad,
    repNum: report.good,
    unqualifiedNum: report.bad,
    badContentMatchingNum: report.defects,
    workingHours: report.hours,
    pieceWage: report.wage,
    shareList: report.creditedWorkers.map(({ processName, name, quantity }) => ({
      repWorkName: name,
      processName,
      createTime: report.createdTime,
      repNumShare: quantity,
    })),
  })

/** Reports on the steps of work orders, and their approval. */
export const orderReports: Trade = ({ workOrders }) => {
  const { findOrder, reports: book } = workOrders
  // Its two flags decide about withdrawal: userPermissionFlag holds for the sender and each worker
  // with a share, controlFlag while the order is in production and the pieces are unused.
  const reportView = reportViews(workOrders)

  return {
    'kzrWmWorkOrderReport/insertReportList': (bodies: OrderReport[], { user }) => {
      // The step is searched only within the named order. It is missing both for an unknown order
      // and for a step of another one, so testing `step` covers both.
      const reportsWithStep = bodies.map(report => {
        const order = findOrder(report.orderCode)
        return { report, order, step: order?.steps.find(({ id }) => id === report.orderProcessId) }
      })
      // The length is tested separately, because `every` is true for an empty list.
      if (!reportsWithStep.length || !reportsWithStep.every(({ step }) => step)) return unknownOrder
      // One call for all reports lets the book accept or reject them together, and a later step
      // can use pieces reported in the same request. Each credited worker gets the full quantity:
      // 10 pieces and two workers give 10 for each.
      const fault = book.book(
        reportsWithStep.map(({ report, order, step }) => ({
          ...reportFields(report, user),
          order,
          step: step!,
          creditedWorkers: (report.allocationData ?? []).flatMap(({ processName, userList }) =>
            userList.map(({ repWorkName }) => ({ processName, name: repWorkName, quantity: Number(report.repNum) })),
          ),
        })),
      )
      return fault && refuse(400, fault)
    },

    'kzrWmWorkOrderOperateRecord/queryRecordList': ({ orderCode, orderProcessId, processCode }: OrderReportQuery, { user }) => {
      // An empty step or process does not restrict the list.
      const matchingReports = book.reports.filter(
        ({ order, step }) =>
          order?.orderCode === orderCode &&
          (!orderProcessId || step.id === orderProcessId) &&
          (!processCode || step.processCode === processCode),
      )
      return { list: matchingReports.map(report => reportView(report, user)), total: matchingReports.length }
    },
    'kzrWmWorkOrderOperateRecord/approveRecordList': ({ idList }: { idList: string[] }, { user }) => {
      const selectedReports = idList.map(book.find)
      // The whole selection is tested before the first change, so one missing or already approved
      // report leaves all others unapproved.
      if (!selectedReports.length || selectedReports.some(report => !report || report.confirmedBy))
        return refuse(400, '报工记录已变更，请刷新后重试')
      // The row then shows status 2. Name and account are stored together to keep the person who
      // approved it.
      for (const report of selectedReports) report!.confirmedBy = { account: user.account, name: user.realName }
      return undefined
    },
    'kzrWmWorkOrderOperateRecord/cancelRecord': ({ id }: { id: string }, { user }) => {
      const report = book.find(id)
      if (!report) return refuse(400, '报工记录不存在')
      if (report.confirmedBy) return refuse(400, '报工已审批，不能撤销')
      // Uses the flags of the list row, so what a user sees there and what is refused here follow
      // the same rule.
      const { userPermissionFlag, controlFlag } = reportView(report, user)
      // A report without an order can be withdrawn by everybody who sees it.
      if (report.order && !userPermissionFlag) return refuse(400, '只能撤销自己的报工')
      // Also reached when the order is no longer in production, even if no later step has used the
      // pieces.
      if (!controlFlag) return refuse(400, '后续工序已报工或产品已入库，不能撤销')
      return book.withdraw(report)
    },
  }
}
