import { isAnswer } from '../../answers'
import { createFactory, type Handler, type UserCall } from '../../factory'
import { approvals } from '../approvals'
import { flowable } from '../flowable'
import { warehouse } from '../warehouse'
import { sales } from './index'

/** For tests: a factory of its own, and the answers that one of its users gets from it. */
export function asUser(account: string) {
  const factory = createFactory()
  const trades = [approvals, flowable, ...warehouse, ...sales]
  const answers: Record<string, Handler> = Object.assign({}, ...trades.map(trade => trade(factory)))
  const user = factory.people.find(person => person.account === account)
  /** A refusal or a success that says so is its message, a warning what it warns of first. */
  const ask = <Data = string>(path: string, data: object = {}) => {
    const answer = answers[path](data as never, { user } as UserCall)
    if (!isAnswer(answer)) return answer as Data
    const { msg, data: warnings } = JSON.parse(String(answer.body)) as { msg: string; data?: string[] | string }
    return (msg || [warnings].flat()[0]) as Data
  }
  return {
    ask,
    factory,
    /** Decides about a document that waits for the user in the approval centre. */
    decide(businessKey: string, approve: 0 | 1) {
      const rows = ask<{ list: { businessKey: string; taskId: string }[] }>('portal/workflow/queryTaskList', {
        type: '0',
        pageSize: 50,
      }).list
      return ask('portal/workflow/doTask', { taskIdList: [rows.find(row => row.businessKey === businessKey)!.taskId], approve })
    },
    /** The same in lumbrisk. */
    decideLed(businessKey: string, path: 'Audit' | 'Reject') {
      const { list } = ask<{ list: { id: string; businessKey: string; processId: string }[] }>('flowBefore/List/1', {
        pageSize: 50,
      })
      const { id, processId } = list.find(row => row.businessKey === businessKey)!
      return ask(`flowBefore/${path}/{id}`, { id, formData: { processId } })
    },
  }
}
