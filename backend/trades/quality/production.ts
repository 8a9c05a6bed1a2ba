/*
 * Requests an inspection for a production order, and tells whether a scanned code has an
 * inspection that the user can take on.
 */
import { envelope } from '../../answers'
import type { Trade } from '../../factory'
import { messageReply } from './replies'

const resultReply = (result: object) => envelope({ code: 200, message: '', result })

/** Connects the inspections of quondel and bremoth with production tasks. */
export const productionInspections: Trade = ({ inspections, production: { tasks } }) => ({
  'qr/taskCheckout/addIPQCTask': ({ productionOrderCode }: { productionOrderCode: string }, { user }) => {
    const task = tasks.byCode(productionOrderCode)
    if (!task) return messageReply('生产任务不存在')
    tasks.inspect(user, task, 4)
    return messageReply('创建成功')
  },
  'qr/taskCheckout/checkData': ({ sCanCode, businessType }: { sCanCode: string; businessType: string }, { user }) => {
    // The businessType of the request is text, so it is converted first: '4' would not equal a
    // businessScenario of 4.
    const taskInspections = inspections
      .tasksOf(user)
      .filter(({ taskCode, businessScenario }) => taskCode === sCanCode && businessScenario === Number(businessType))
    if (!taskInspections.length) return resultReply({ authData: false })
    // An inspection without a checkoutUser is open to the user too. If the matches all belong to
    // others, the reply has the id '-1'.
    const ownInspection = taskInspections.find(({ checkoutUser }) => !checkoutUser || checkoutUser === user.id)
    return resultReply(
      ownInspection ? { authData: true, id: ownInspection.id, taskCheckoutId: ownInspection.id } : { authData: true, id: '-1' },
    )
  },
})
