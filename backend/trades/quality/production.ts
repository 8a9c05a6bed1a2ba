import { envelope } from '../../answers'
import type { Trade } from '../../factory'

const said = (message: string, result: unknown = null) => envelope({ code: 200, message, result })

/** How the inspections of quondel and bremoth find the tasks of production. */
export const productionInspections: Trade = ({ inspections, production: { tasks } }) => ({
  'qr/taskCheckout/addIPQCTask': ({ productionOrderCode }: { productionOrderCode: string }, { user }) => {
    const found = tasks.byCode(productionOrderCode)
    if (!found) return said('生产任务不存在')
    tasks.inspect(user, found, 4)
    return said('创建成功')
  },
  'qr/taskCheckout/checkData': ({ sCanCode, businessType }: { sCanCode: string; businessType: string }, { user }) => {
    const found = inspections
      .tasksOf(user)
      .filter(({ taskCode, businessScenario }) => taskCode === sCanCode && businessScenario === Number(businessType))
    if (!found.length) return said('', { authData: false })
    const own = found.find(({ checkoutUser }) => !checkoutUser || checkoutUser === user.id)
    return said('', own ? { authData: true, id: own.id, taskCheckoutId: own.id } : { authData: true, id: '-1' })
  },
})
