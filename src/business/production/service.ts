import { productionTasks, type ProductionTask } from '@/api/production'
import { endpoints } from '@/api/request'
import type { PrintTemplate } from '@/components/printing/usePrintDocument'
import type { Device, Mould } from './records'

interface Rows<Row> {
  list?: Row[] | null
  total?: number
}
const { get, post } = endpoints('/me/kzrMeWorkOrderProduction', 'gatewayApi')

/** Client of the production service, shared by all editions. */
export const production = {
  ...productionTasks,
  // unconfirmed: the paths below
  getTask: get<object, ProductionTask | null>('/queryInfoByProCode'),
  /** Tasks that match a code. Code 301: none of them can be worked on, and `msg` says why. */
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
