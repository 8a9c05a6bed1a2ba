/*
 * Fills the book of reported issues with examples in which a user and a colleague take opposite
 * roles. The position of a request in its list decides how far the issue has come: its status, its
 * responder, its files, its handling and the length of its log. `report` derives all of these from
 * that one index and stores them through `add` and `note`.
 */
import type { IssueRequest } from '@/api/issues'
import type { IssueFile } from '@/business/issues/records'
import type { Ids } from '../ids'
import type { Person } from '../people'
import { timeText } from '../records'
import type { ReportedIssue, ReportedIssues } from './index'

const place = { factoryCode: 'F1', storehouseCode: '', workshopCode: 'C01', productionLineCode: 'L11', stationCode: 'L11-1' }
/**
 * Overrides the production fields with empty texts, so that an issue names either a storehouse or
 * a station, not both.
 */
const storePlace = { ...place, storehouseCode: 'W103', workshopCode: '', productionLineCode: '', stationCode: '' }
const requestFor = (questionCategory: string, questionDetails: string, questionDesc: string, at = place): IssueRequest => ({
  questionCategory,
  questionDetails,
  questionDesc,
  ...at,
})

/** Requests of the user and of a colleague, one for each state from "1" on. In state "1" only the reporter sees an issue. */
const userRequests = [
  requestFor('2', '201', '端盖毛刺较多，暂停使用', storePlace),
  requestFor('1', '101', '主轴启动后有异响，停机后消失'),
  requestFor('3', '300', '轴承孔径偏大0.05mm'),
  requestFor('2', '200', '线边仓螺栓只够两小时', storePlace),
  requestFor('1', '100', '上料机械手不动作，急停后无法复位'),
  requestFor('3', '300', '支架孔距超差，已隔离12件'),
]
/**
 * The gap keeps the later requests at the index that gives their status. An issue of the colleague
 * in state "1" would be hidden from the user anyway.
 */
const colleagueRequests = [
  undefined,
  requestFor('1', '100', '传送带跑偏，产线停机'),
  requestFor('2', '201', '电机外壳划伤，共3件', storePlace),
  requestFor('1', '101', '冷却泵有异响'),
  requestFor('3', '300', '控制柜门板缝隙过大'),
  requestFor('2', '200', '包装箱缺料，已借用二线库存', storePlace),
]
/** Log entries that lead to each state. */
const logTexts = ['新增', '发起', '认领', '响应', '处理', '提交处理']

/** Adds issues reported by a user and by a colleague, who each handle those of the other. */
export function addFirstIssues({ add, note }: ReportedIssues, { newId }: Ids, user: Person, people: Person[]) {
  const colleague = people.find(({ account }) => account === 'hanxue')!
  const file = (fileName: string, filePath: string): IssueFile => ({ id: newId('issueFile'), fileName, filePath })

  // `at` is the index of the state: 0 stands for status "1" and 5 for status "6". A responder is
  // present from index 2 on, where the log reaches 认领.
  function report(request: IssueRequest, at: number, sponsor: Person, responder: Person, hoursAgo: number) {
    const isHandled = at === 5
    const issue: ReportedIssue = add({
      sponsor,
      request,
      status: String(at + 1),
      time: timeText(hoursAgo),
      responders: at > 1 ? [responder] : [],
      files: {
        1: [file('现场.png', '/uploads/scratch.png'), file('运行.webm', '/uploads/running.webm')],
        3: isHandled ? [file('处理后.png', '/uploads/product.png')] : [],
      },
      handling: isHandled
        ? {
            dealQuestionDesc: '现场确认属实',
            treatmentMeas: '已更换定位销并重新校准',
            abnormal: '1',
            longTerm: true,
            processResult: '1',
          }
        : undefined,
    })
    // Writes one entry for each state reached, 15 minutes apart, the first two by the sponsor. For
    // `at` 5 and `hoursAgo` 27, six entries run from 27 to 25.75 hours ago.
    logTexts
      .slice(0, at + 1)
      .forEach((text, step) => note(issue, step < 2 ? sponsor : responder, text, timeText(hoursAgo - step / 4)))
  }

  userRequests.forEach((request, at) => report(request, at, user, colleague, 2 + 5 * at))
  // Starting at 3 instead of 2 hours places these between the user's issues: 8, 13, 18 hours
  // against 7, 12, 17.
  colleagueRequests.forEach((request, at) => request && report(request, at, colleague, user, 3 + 5 * at))
}
