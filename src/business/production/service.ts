import { productionTasks, type ProductionTask } from '@/api/production'
import { endpoints } from '@/api/request'
import type { PrintTemplate } from '@/components/printing/usePrintDocument'
import type { Device, Mould } from './records'

interface Rows<Row> {
  list?: Row[] | null
  total?: number
}
const { get, post } = endpoints('/me/kzrMeWorkOrderProduction', 'gatewayApi')

/** The production service, which answers all editions alike. */
export const production = {
  ...productionTasks,
  // What follows is unconfirmed.
  getTask: get<object, ProductionTask | null>('/queryInfoByProCode'),
  /** The tasks to which a code leads. `code` 301: none of them may be worked on, and the reply says why. */
  findTasks: get<{ orderCode: string; code: string }, { code?: number | string; detailList?: ProductionTask[] | null } | null>(
    '/searchProcessList',
  ),
  getDevices: post<
    { itemCode: string; workshopCode: ''; workshopName: ''; pageNo: number; pageSize: number },
    Rows<Device> | null
  >('/queryEquipment'),
  getMoulds: post<{ moldCode: string; pageNo: number; pageSize: number }, Rows<Mould> | null>('/queryMould'),
  dispatch:
    post<Pick<ProductionTask, 'productionOrderCode' | 'productionEquip' | 'productionEquipName' | 'modeNo' | 'modeName'>>(
      '/dispatch',
    ),
  queryPrintTemplate: post<
    { scenesMark: string; templateCode: ''; templateCodes: []; nodeCode?: string },
    PrintTemplate[] | null
  >('/queryPrintTemplate'),
}
