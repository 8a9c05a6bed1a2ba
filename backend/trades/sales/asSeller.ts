import { asUser } from '../../asUser'

/** For tests: somebody who sells, and decides in the approval centre. */
export function asSeller(account: string) {
  const { factory, ask } = asUser(account)
  return {
    ask,
    factory,
    /** Decides about a document that waits for the user. */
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
