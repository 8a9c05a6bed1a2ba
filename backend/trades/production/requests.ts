/*
 * Lists, shows, saves, submits, deletes and cancels material requests. Saving and submitting both
 * go through `savedRequest`, which creates a request or rewrites a draft and leaves submitted ones
 * alone. Whether a request has an `issue` decides if it can still be changed or deleted, while
 * cancelling depends on the status from the store.
 */
import { succeed, refuse } from '../../answers'
import type { Trade } from '../../factory'
import type { RequestBody } from '../../production/requests'
import { pageOf } from '../../records'
import { requestViews } from './requestViews'

interface RequestQuery {
  pageNo: number
  pageSize: number
  keyWord?: string
  status?: string
  pickType?: string
}

/**
 * Also the answer when the request exists but was already submitted, as `savedRequest` returns
 * undefined in both cases.
 */
const unknownRequest = refuse(400, '领料申请不存在')
export const missingQuantity = refuse(400, '申请领料数量必须大于0')

/** Whether there are lines, and each has a quantity. */
export const hasAllQuantities = ({ detailList }: RequestBody) =>
  !!detailList?.length && detailList.every(({ applyPickQty }) => Number(applyPickQty) > 0)

/** Material requests of lumbrisk's workshops. */
export const materialRequests: Trade = factory => {
  const { requests } = factory.production
  const { headView, lineView } = requestViews(factory)
  factory.links.push({ module: 'me', name: '生产管理', links: [['生产领料申请', 'producePicking/index', 'lumbrisk']] })

  /** Saves a new request or a changed draft. Undefined if the request was already submitted. */
  function savedRequest(body: RequestBody) {
    // A body without an id makes a new request, so sending the same one twice adds two.
    if (!body.id) return requests.add(body)
    const existing = requests.find(body.id)
    return existing && !existing.issue ? requests.write(existing, body) : undefined
  }

  return {
    'product/pick/page': ({ keyWord = '', ...query }: RequestQuery) => {
      // The views are built before filtering because the status is derived in `headView`. Empty
      // filters match everything.
      const matchingRequests = requests.all
        .map(headView)
        .filter(
          ({ stockOutApplyNo, status, pickType }) =>
            stockOutApplyNo.includes(keyWord) &&
            (!query.status || status === query.status) &&
            (!query.pickType || pickType === query.pickType),
        )
      return pageOf(matchingRequests, query)
    },
    'product/pick/detail/{id}': ({ id }: { id: string }) => {
      // For an unknown id the answer is undefined, not a refusal.
      const request = requests.find(id)
      return request && { ...headView(request), detailList: request.lines.map(line => lineView(line, request.factoryCode)) }
    },
    'product/pick/save': (body: RequestBody) => (savedRequest(body) ? succeed('保存成功') : unknownRequest),
    'product/pick/commit': (body: RequestBody) => {
      // Checked before saving, so a refused submission changes nothing. An empty list, a quantity
      // of 0 and a missing quantity are all refused, since `Number(undefined)` is not above 0.
      if (!hasAllQuantities(body)) return missingQuantity
      // The body is saved first, so that what gets submitted is the form as it was sent.
      const request = savedRequest(body)
      if (!request) return unknownRequest
      requests.submit(request)
      return succeed('提交成功')
    },
    'product/pick/delete/{id}': ({ id }: { id: string }) => {
      const request = requests.find(id)
      if (!request || request.issue) return refuse(400, '只能删除草稿')
      requests.remove(request)
      return succeed('删除成功')
    },
    'product/pick/cancel/{id}': ({ id }: { id: string }) => {
      const request = requests.find(id)
      if (!request || requests.statusOf(request) !== 'todo') return refuse(400, '仓库已经出库，不能取消')
      requests.remove(request)
      return succeed('取消成功')
    },
  }
}
