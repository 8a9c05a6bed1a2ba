import { endpoints } from '@/api/request'

interface OfTask {
  processCode?: string
  productionOrderCode: string
}

const { post } = endpoints('/me/kzrMeInputMaterial', 'gatewayApi')

/** The device that is bound to a task. All of it is unconfirmed. */
export const boundDevice = {
  get: post<OfTask, { productionEquip?: string } | null>('/showScan'),
  bind: post<OfTask & { itemCode: string }>('/getResult', { options: { failure: '绑定失败' } }),
  unbind: post<OfTask & { itemCode: '' }>('/deleteScan', { options: { failure: '解绑失败' } }),
}
