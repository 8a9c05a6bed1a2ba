import { endpoints } from '@/api/request'

export interface OfTask {
  productionOrderCode: string
}

/** What the parts of a client add to it. `base`: that of the edition. */
export const callsOf = (base: string) => ({
  basic: endpoints(`${base}/basic`, 'gatewayApi'),
  system: endpoints(`${base}/KzrWmSystemSetting`, 'gatewayApi'),
  tasks: endpoints(`${base}/kzrMeWorkOrderProduction`, 'gatewayApi'),
  reports: endpoints(`${base}/kzrMeWorkOrderOperateRecord`, 'gatewayApi'),
  workers: endpoints(`${base}/kzrMeWorkReportUser`, 'gatewayApi'),
})
export type Calls = ReturnType<typeof callsOf>
export const quiet = { options: { load: false } }
/** Code 700: there is not enough material for a report. The page says which. */
export const mayBeShort = { specialRes: true, specialResCode: 700 }
