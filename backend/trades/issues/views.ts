import type { Issue, IssueHandling } from '@/business/issues/records'
import type { UserCall } from '../../factory'
import type { ReportedIssue } from '../../issues'
import { categories, choicesBelow, nameIn } from '../../issues/choices'
import { factories } from '../../warehouse/places'

/** In vantrel whoever has an issue deals with it at once. */
export const isVantrel = ({ path }: Pick<UserCall, 'path'>) => path.includes('/ipm/')

export const statusNames = (call: Pick<UserCall, 'path'>): Record<string, string> => ({
  1: '待发起',
  2: '待认领',
  3: isVantrel(call) ? '待处理' : '待响应',
  4: '已响应',
  5: '处理中',
  6: '已处理',
  7: '已关闭',
})

const yes = (is: boolean) => (is ? 'Y' : 'N')

/** An issue as a user sees it. Whoever has not raised it himself may say who deals with it. */
export function issueView({ request, handling, ...issue }: ReportedIssue, call: UserCall): Issue & Partial<IssueHandling> {
  const { user } = call
  const { questionCategory, factoryCode, workshopCode, productionLineCode } = request
  const questionDetails = String(handling?.questionDetails ?? request.questionDetails)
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
    isResponseGroup: yes(issue.responders.includes(user)),
    isAdmin: yes(issue.sponsor !== user),
    questionCategoryStr: nameIn(categories, questionCategory),
    questionDetails,
    // The standard service names no more than the category.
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
