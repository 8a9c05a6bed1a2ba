import { endpoints } from '@/api/request'

interface TaskKey {
  processCode?: string
  productionOrderCode: string
}

const { post } = endpoints('/me/kzrMeInputMaterial', 'gatewayApi')

/** Device that is bound to a task. unconfirmed: the paths and the fields */
export const boundDevice = {
  get: post<TaskKey, { productionEquip?: string } | null>('/showScan'),
  bind: post<TaskKey & { itemCode: string }>('/getResult', { options: { failure: '绑定失败' } }),
  unbind: post<TaskKey & { itemCode: '' }>('/deleteScan', { options: { failure: '解绑失败' } }),
}
