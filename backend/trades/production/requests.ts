import { done, refuse } from '../../answers'
import type { Trade } from '../../factory'
import type { SentRequest } from '../../production/requests'
import { pageOf } from '../../records'
import { requestViews } from './requestViews'

interface Asked {
  pageNo: number
  pageSize: number
  keyWord?: string
  status?: string
  pickType?: string
}

const unknownRequest = refuse(400, '领料申请不存在')
export const nothingAsked = refuse(400, '申请领料数量必须大于0')

/** Whether each line says how much is wanted. */
export const asksForAll = ({ detailList }: SentRequest) =>
  !!detailList?.length && detailList.every(({ applyPickQty }) => Number(applyPickQty) > 0)

/** What the workshops of lumbrisk ask the warehouse for. */
export const materialRequests: Trade = factory => {
  const { requests } = factory.production
  const { headView, lineView } = requestViews(factory)
  factory.links.push({ module: 'me', name: '生产管理', links: [['生产领料申请', 'producePicking/index', 'lumbrisk']] })

  /** The draft that is sent once more, or a new one. */
  function written(sent: SentRequest) {
    if (!sent.id) return requests.add(sent)
    const known = requests.find(sent.id)
    return known && !known.issue ? requests.write(known, sent) : undefined
  }

  return {
    'product/pick/page': ({ keyWord = '', ...asked }: Asked) => {
      const fitting = requests.all
        .map(headView)
        .filter(
          ({ stockOutApplyNo, status, pickType }) =>
            stockOutApplyNo.includes(keyWord) &&
            (!asked.status || status === asked.status) &&
            (!asked.pickType || pickType === asked.pickType),
        )
      return pageOf(fitting, asked)
    },
    'product/pick/detail/{id}': ({ id }: { id: string }) => {
      const request = requests.find(id)
      return request && { ...headView(request), detailList: request.lines.map(line => lineView(line, request.factoryCode)) }
    },
    'product/pick/save': (sent: SentRequest) => (written(sent) ? done('保存成功') : unknownRequest),
    'product/pick/commit': (sent: SentRequest) => {
      if (!asksForAll(sent)) return nothingAsked
      const request = written(sent)
      if (!request) return unknownRequest
      requests.handIn(request)
      return done('提交成功')
    },
    'product/pick/delete/{id}': ({ id }: { id: string }) => {
      const request = requests.find(id)
      if (!request || request.issue) return refuse(400, '只能删除草稿')
      requests.remove(request)
      return done('删除成功')
    },
    'product/pick/cancel/{id}': ({ id }: { id: string }) => {
      const request = requests.find(id)
      if (!request || requests.statusOf(request) !== 'todo') return refuse(400, '仓库已经出库，不能取消')
      requests.remove(request)
      return done('取消成功')
    },
  }
}
