/*
 * Turns a stored issue into the flat record that the pages receive. The stored form keeps the
 * request, the handling and the people apart; the view merges them and adds names and flags that
 * depend on the calling user and on the path of the call. The path decides between the two
 * variants, both for the label of status '3' and for the extra names of places.
 */
import type { Issue, IssueHandling } from '@/business/issues/records'
import type { UserCall } from '../../factory'
import type { ReportedIssue } from '../../issues'
import { categories, choicesBelow, nameIn } from '../../issues/choices'
import { factories } from '../../warehouse/places'

/** Whether a call comes from vantrel, where issues are handled without the step "响应". */
export const isVantrel = ({ path }: Pick<UserCall, 'path'>) => path.includes('/ipm/')

/**
 * Integer-like keys are enumerated in ascending order, so a list built from this object runs from
 * '1' to '7'.
 */
export const statusNames = (call: Pick<UserCall, 'path'>): Record<string, string> => ({
  1: '待发起',
  2: '待认领',
  3: isVantrel(call) ? '待处理' : '待响应',
  4: '已响应',
  5: '处理中',
  6: '已处理',
  7: '已关闭',
})

const yesOrNo = (is: boolean) => (is ? 'Y' : 'N')

/** An issue as returned to a user. Everybody but the reporter may assign it. */
export function issueView({ request, handling, ...issue }: ReportedIssue, call: UserCall): Issue & Partial<IssueHandling> {
  const { user } = call
  const { questionCategory, factoryCode, workshopCode, productionLineCode } = request
  // A detail entered during handling takes precedence over the reported one. It becomes text so
  // that it can match the codes of the choices.
  const questionDetails = String(handling?.questionDetails ?? request.questionDetails)
  // The order of the spreads matters: handling fields override those of the request, and the
  // fields listed after them override both. `responseUser` is the last responder, or undefined
  // while there is none.
  return {
    ...request,
    ...handling,
    id: issue.id,
    questionRequisition: issue.number,
    status: issue.status,
    statusStr: statusNames(call)[issue.status],
    sponsorUser: issue.sponsor.id,
    sponsorUserStr: issue.sponsor.realName,
    responseUser: issue.responders.at(-1)?.id,
    theStartingTime: issue.time,
    isResponseGroup: yesOrNo(issue.responders.includes(user)),
    isAdmin: yesOrNo(issue.sponsor !== user),
    questionCategoryStr: nameIn(categories, questionCategory),
    questionDetails,
    // The standard service returns no further names than that of the category.
    ...(isVantrel(call) && {
      questionDetailsStr: nameIn(choicesBelow.details(questionCategory), questionDetails),
      factoryCodeStr: nameIn(factories, factoryCode),
      storehouseCodeStr: nameIn(choicesBelow.storehouses(factoryCode), request.storehouseCode),
      workshopCodeStr: nameIn(choicesBelow.workshops(factoryCode), workshopCode),
      productionLineCodeStr: nameIn(choicesBelow.lines(workshopCode), productionLineCode),
      stationCodeStr: nameIn(choicesBelow.stations(productionLineCode), request.stationCode),
    }),
  }
}
