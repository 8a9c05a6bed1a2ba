import { productionTask } from '@/components/links'
import { given } from '@/testing/given'
import type { ProductionTask } from '@/api/production'

export default [
  given(productionTask)(async ({ first }) => {
    const { productionOrderCode: code } = await first<ProductionTask>('me/kzrMeWorkOrderProduction/queryByPage')
    return { code, type: 'detail' }
  }),
]
