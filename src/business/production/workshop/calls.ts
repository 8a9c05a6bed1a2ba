import { endpoints } from '@/api/request'

export interface OfTask {
  productionOrderCode: string
}

/** Endpoints for the parts of a client. `base`: path of the services of an edition. */
export const workshopEndpoints = (base: string) => ({
  basic: endpoints(`${base}/basic`, 'gatewayApi'),
  system: endpoints(`${base}/KzrWmSystemSetting`, 'gatewayApi'),
  tasks: endpoints(`${base}/kzrMeWorkOrderProduction`, 'gatewayApi'),
  reports: endpoints(`${base}/kzrMeWorkOrderOperateRecord`, 'gatewayApi'),
  workers: endpoints(`${base}/kzrMeWorkReportUser`, 'gatewayApi'),
})
export type Calls = ReturnType<typeof workshopEndpoints>
export const quiet = { options: { load: false } }
/** Accepts code 700: there is not enough material for a report. The page shows what is missing. */
export const acceptsShortage = { specialRes: true, specialResCode: 700 }
