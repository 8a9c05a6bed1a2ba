import { asUser } from '../../asUser'

/** Test helper: a user who can send requests and approve documents. */
export function asSeller(account: string) {
  const { factory, ask } = asUser(account)
  return {
    ask,
    factory,
    /** Approves (1) or rejects (0) a document in the approval centre. */
    decide(businessKey: string, approve: 0 | 1) {
      const rows = ask<{ list: { businessKey: string; taskId: string }[] }>('portal/workflow/queryTaskList', {
        type: '0',
        pageSize: 50,
      }).list
      return ask('portal/workflow/doTask', { taskIdList: [rows.find(row => row.businessKey === businessKey)!.taskId], approve })
    },
    /** Approves or rejects a document in the approval centre of lumbrisk. */
    decideInLumbrisk(businessKey: string, path: 'Audit' | 'Reject') {
      const { list } = ask<{ list: { id: string; businessKey: string; processId: string }[] }>('flowBefore/List/1', {
        pageSize: 50,
      })
      const { id, processId } = list.find(row => row.businessKey === businessKey)!
      return ask(`flowBefore/${path}/{id}`, { id, formData: { processId } })
    },
  }
}
