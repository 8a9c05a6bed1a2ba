import { envelope } from '../../answers'
import type { Trade } from '../../factory'
import { said } from './said'

const found = (result: object) => envelope({ code: 200, message: '', result })

/** How the inspections of quondel and bremoth find the tasks of production. */
export const productionInspections: Trade = ({ inspections, production: { tasks } }) => ({
  'qr/taskCheckout/addIPQCTask': ({ productionOrderCode }: { productionOrderCode: string }, { user }) => {
    const task = tasks.byCode(productionOrderCode)
    if (!task) return said('生产任务不存在')
    tasks.inspect(user, task, 4)
    return said('创建成功')
  },
  'qr/taskCheckout/checkData': ({ sCanCode, businessType }: { sCanCode: string; businessType: string }, { user }) => {
    const ofTask = inspections
      .tasksOf(user)
      .filter(({ taskCode, businessScenario }) => taskCode === sCanCode && businessScenario === Number(businessType))
    if (!ofTask.length) return found({ authData: false })
    const own = ofTask.find(({ checkoutUser }) => !checkoutUser || checkoutUser === user.id)
    return found(own ? { authData: true, id: own.id, taskCheckoutId: own.id } : { authData: true, id: '-1' })
  },
})
