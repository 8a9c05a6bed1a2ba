/*
 * Gives link tests a process instance with which an approval page can be opened. Pages for orders
 * and returns need an instance of their own kind of document, the others take a waiting task found
 * by keyword.
 */
import { applicationPage } from '@/components/approval/flow'
import { linkFixture } from '@/testing/given'

interface SubmittedDocument {
  approvalInstanceId?: string
}

/** Endpoint that lists the submitted documents, by the end of the address of their approval page. */
const documentLists: Record<string, string> = {
  '/approval/order': 'Order/queryOrderList',
  '/approval/return': 'ReturnOrder/queryReturnOrderPageList',
}

export default [
  linkFixture(applicationPage)(async ({ address, ask, first }) => {
    const document = Object.keys(documentLists).find(end => address.endsWith(end))
    if (document) {
      const { list } = await ask<{ list: SubmittedDocument[] }>(documentLists[document], { pageNo: 1, pageSize: 20 })
      // Documents without an instance are skipped. If none of the first 20 has one, this throws.
      return { processInstanceId: list.find(({ approvalInstanceId }) => approvalInstanceId)!.approvalInstanceId! }
    }
    const requestBody = { type: '0', keyword: '质量' }
    const { processInstanceId } = await first<{ processInstanceId: string }>('portal/workflow/queryTaskList', requestBody)
    return { processInstanceId }
  }),
]
