import { envelope, refuse } from '../../answers'
import type { Handler } from '../../factory'
import type { Ids } from '../../ids'
import type { Person } from '../../people'
import { pageOf, timeText } from '../../records'
import { materials } from '../../warehouse/materials'
import { orderedTask, type Task } from './tasks'

const steps = ['下料', '粗车外圆', '精车外圆', '热处理', '磨削', '检验包装']
/** What can be scanned: each order, and each of its tasks by the number of its step, such as "SC2601#10". */
const orders = [
  // Its first three tasks have an inspection of each kind, the fourth only finished ones, the others none.
  { orderCode: 'SC2601', status: '1', count: 6 },
  { orderCode: 'SC2602', status: '0', count: 12 },
  { orderCode: 'SC2600', status: '3', count: 1 },
]

const createTasks = ({ newId }: Ids) =>
  orders.flatMap(({ orderCode, status, count }, order) =>
    Array.from({ length: count }, (_, at) => ({
      id: newId('workOrderProduction'),
      orderCode,
      productionOrderCode: `${orderCode}#${(at + 1) * 10}`,
      /** "0" to begin, "1" under way, "2" paused, "3" closed. */
      productionStatus: status,
      processName: steps[at % steps.length],
      productName: materials[order + 7].modelName,
      productSpec: materials[order + 7].modelSpec,
      needNumber: 200 - at * 10,
      recordNum: status === '0' ? null : 40,
      planStartTime: timeText(-at * 6),
      workShopCode: 'C02',
    })),
  )

interface Asked {
  pageNo: number
  pageSize: number
  productionOrderCode?: string
  orderCode?: string
  productionStatusList?: number[]
}

/** The work of the factory as far as it is inspected, and how an inspection of it is asked for. */
export function productionWork(ids: Ids, tasksOf: (user: Person) => Task[]): Record<string, Handler> {
  const work = createTasks(ids)
  const said = (message: string, result: unknown = null) => envelope({ code: 200, message, result })
  const order = (user: Person, scenario: number, taskCode: string) =>
    void tasksOf(user).unshift(orderedTask(ids, scenario, taskCode))

  return {
    'me/kzrMeWorkOrderProduction/queryByPage': ({ productionOrderCode = '', orderCode, productionStatusList, ...page }: Asked) =>
      pageOf(
        work.filter(
          task =>
            task.productionOrderCode.includes(productionOrderCode) &&
            (!orderCode || task.orderCode === orderCode) &&
            (!productionStatusList || productionStatusList.includes(Number(task.productionStatus))),
        ),
        page,
      ),
    'me/kzrMeWorkOrderProduction/search': ({ code }: { code: string }) => {
      if (orders.some(({ orderCode }) => orderCode === code)) return { type: '3', orderCode: code }
      const found = work.find(task => task.productionOrderCode === code)
      return found ? { type: found.productionStatus === '0' ? '1' : '11', orderCode: found.orderCode } : { type: '' }
    },
    'me/kzrMeWorkOrderProduction/postQrProcessInspectSend': ({ id, sendType }: { id: string; sendType: string }, { user }) => {
      const found = work.find(task => task.id === id)
      if (!found) return refuse(400, '生产任务不存在')
      order(user, sendType === '0' ? 5 : 2, found.productionOrderCode)
      return envelope({ code: 200, msg: '送检成功', data: null })
    },

    'qr/taskCheckout/addIPQCTask': ({ productionOrderCode }: { productionOrderCode: string }, { user }) => {
      if (!work.some(task => task.productionOrderCode === productionOrderCode)) return said('生产任务不存在')
      order(user, 4, productionOrderCode)
      return said('创建成功')
    },
    'qr/taskCheckout/checkData': ({ sCanCode, businessType }: { sCanCode: string; businessType: string }, { user }) => {
      const found = tasksOf(user).filter(
        ({ taskCode, businessScenario }) => taskCode === sCanCode && businessScenario === Number(businessType),
      )
      if (!found.length) return said('', { authData: false })
      const own = found.find(({ checkoutUser }) => !checkoutUser || checkoutUser === user.id)
      return said('', own ? { authData: true, id: own.id, taskCheckoutId: own.id } : { authData: true, id: '-1' })
    },
  }
}
