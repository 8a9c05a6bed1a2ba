import { endpoints } from '@/api/request'

/** The tenant's settings for work orders. */
export interface WorkOrderSetting {
  /** Codes joined by ",": "2" reports by product, "3" by order. */
  reportWorkControl?: string
}

// unconfirmed
export const getSettingData = endpoints('/wm', 'gatewayApi').get<void, WorkOrderSetting>('/kzrWmSystemSetting/query', {
  options: { load: false },
})

/** The ways to report without a work order that the tenant allows. "1" stands for reporting with one. */
export async function reportsWithoutOrder() {
  const { data } = await getSettingData()
  return (data?.reportWorkControl ?? '').split(',').filter(code => code && code !== '1')
}
