import { endpoints } from './request'

/** A report of an issue in the factory: codes of what it is about and where it occurred. */
export interface IssueRequest {
  questionCategory: string
  questionDetails: string
  questionDesc: string
  factoryCode: string
  storehouseCode: string
  workshopCode: string
  productionLineCode: string
  stationCode: string
}

export type IssuePlace = Partial<IssueRequest>

/** The service for reports of issues. All its paths are unconfirmed. */
export function createIssueService(base: string) {
  const { post } = endpoints(`${base}/questionTask`, 'gatewayApi')
  return {
    getDictionary: post<{ dictCode: string }, { dictCode: string; dictValue: string }[] | null>('/listByHeadDictCode'),
    getDetails: post<{ questionCategory: string }, { id: string | number; questionDetails: string }[] | null>(
      '/queryPmConfigList',
    ),
    getFactories: post<void, { facCode: string; facDesc: string }[] | null>('/getFactoryList'),
    getStorehouses: post<IssuePlace, { sgCode: string; sgName: string }[] | null>('/getStorehouseList'),
    getWorkshops: post<IssuePlace, { workshopCode: string; workshopDesc: string }[] | null>('/getWorkshopList'),
    getProductionLines: post<IssuePlace, { workshopCode: string; workshopDesc: string }[] | null>('/getProductionLineList'),
    getStations: post<IssuePlace, { resCode: string; resDesc: string }[] | null>('/getStationList'),
    /** Submits the report. One that was saved before keeps its id. */
    submitRequest: post<IssueRequest & { id?: string | number }, { id: string | number } | null>('/insertPm'),
  }
}
export type IssueService = ReturnType<typeof createIssueService>
