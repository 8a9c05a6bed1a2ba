/*
 * Binds the paths of the equipment service to a base path and returns one object of typed calls,
 * for devices and templates, for saving work, for past work and for the figures of a day. An
 * edition carries this object, and its screens and forms make their requests through it. Calls
 * that read data pass `quiet`, while those that save work do not. Many answers may be null as a
 * whole, and so may the lists in them, so callers need a fallback for both.
 */
import type { UserTreeNode } from '@/api/account'
import { endpoints } from '@/api/request'
import type { PageRequest } from '@/kit/pagedList'
import type {
  CheckRecordRow,
  DayRow,
  DayStatistics,
  Device,
  DeviceFile,
  DeviceRow,
  DictionaryEntry,
  Id,
  RepairHandling,
  RepairRecord,
  RepairRecordRow,
  RepairRequest,
  Template,
  TemplateItem,
  UpkeepPlan,
} from './records'

/**
 * A page of a list. `total` counts the rows of all pages, so it can be larger than the length of
 * `list`.
 */
interface Rows<Row> {
  list?: Row[] | null
  total?: number
}

/** Query of the lists of past work. Fields without a value are left out. */
export interface PastWorkQuery extends PageRequest {
  /**
   * `useRecords` trims the search text and drops it if nothing remains.
   */
  keyword?: string
  /**
   * The literal types fix the order to the latest change first. `useRecords` adds both fields
   * itself, after the filters.
   */
  orderField: 'updateTime'
  order: 'desc'
}

// The pages have their own loading indicator.
const quiet = { options: { load: false } }
/** The code 0 means success for the upkeep calls, as 200 does. */
const orZero = { specialRes: true, specialResCode: 0 }

/** The equipment service of an edition. `external`: base path of the call for the tenant's users. */
export function createEquipmentService(base: string, external = `${base}/external`) {
  // All paths below are relative to `base`. Only the call for the users has its own base path,
  // `external`.
  const { get, post } = endpoints(base, 'gatewayApi')
  return {
    getDevices: get<{ keyword: string } & PageRequest, Rows<DeviceRow> | null>('/deviceInfo/app/getPageInfo', quiet),
    getDevice: get<{ deviceId: Id }, Device | null>('/deviceInfo/app/getAllInfo', quiet),
    getDeviceFiles: get<
      { deviceId: Id; deviceType?: string },
      { deviceFileList?: DeviceFile[] | null; upkeeps?: UpkeepPlan[] | null } | null
    >('/deviceInfo-detail/show/queryByDevice', quiet),
    getTemplateFiles: get<{ sourceId: Id }, DeviceFile[] | null>('/deviceFile/getInfoFileListBySourceId', quiet),

    /** `type`: "1" for a check, "2" for an upkeep. */
    getTemplate: get<{ infoUpkeepId?: Id; deviceId: Id; domainId: Id; type: '1' | '2' }, Template | null>(
      '/templateConfig/app/getInitDetails',
      quiet,
    ),
    createCheck: post<{ id: ''; deviceId: Id; details: TemplateItem[]; deviceFileList: DeviceFile[] }>('/deviceCheck/saveInfo'),
    updateCheck: post<{ deviceCheckDetails: TemplateItem[]; deviceFileList: DeviceFile[] }>('/deviceCheck/saveCheckDetail'),
    createUpkeep: post<{
      /**
       * Id of the open upkeep that is carried out, taken from `toCarryId`. Checks have two calls
       * for a new and an open one, but upkeep has only this one.
       */
      id: Id
      deviceId: Id
      infoUpkeepId?: Id
      sparePart: ''
      /**
       * The whole items, including fields that `TemplateItem` does not declare, because
       * `templateItems` copies everything that the service has sent.
       */
      details: TemplateItem[]
      deviceFileList: DeviceFile[]
    }>('/deviceUpkeep/saveUpkeep', orZero),
    createRepair: post<RepairRequest>('/deviceRepair/saveRepair'),
    editRepair: post<RepairHandling>('/deviceRepair/editRepair'),
    getRepairDictionary: get<{ typeCode: 'deviceRepairType' | 'deviceFaultType' }, DictionaryEntry[] | null>(
      '/dict/listByTypeCode',
      quiet,
    ),
    getUserTree: endpoints(external, 'gatewayApi').get<void, UserTreeNode[] | null>('/getUserSelectorList', quiet),

    // Past work.
    getCheckRecords: get<
      PastWorkQuery & { checkStartDate?: string; checkEndDate?: string; deviceCode?: string },
      Rows<CheckRecordRow> | null
    >('/deviceCheck/getAppPageInfo', quiet),
    getRepairRecords: get<
      PastWorkQuery & {
        /**
         * Limits the list to finished repairs. The literal type makes each caller pass it.
         */
        status: '2'
        /**
         * `useRecords` supplies the period as `first` and `last`, so its `getPage` callback has to
         * rename them, here and for the checks. Both are absent when the user clears the period.
         */
        repairStartDate?: string
        repairEndDate?: string
        faultType?: string
        repairType?: string
      },
      Rows<RepairRecordRow> | null
    >('/deviceRepair/getPageInfo', quiet),
    getCheck: get<
      { checkOrderNo: string },
      { checkDetailList?: TemplateItem[] | null; deviceFileList?: DeviceFile[] | null } | null
    >('/deviceCheckDetail/getAllInfoByCheckOrderNo', quiet),
    getUpkeep: get<{ upkeepOrderNo: string }, { details?: TemplateItem[] | null; deviceFileList?: DeviceFile[] | null }[] | null>(
      '/deviceUpkeep/getAllDetail',
      { ...quiet, ...orZero },
    ),
    getRepair: get<{ repairOrderNo: string }, RepairRecord[] | null>('/deviceRepair/getAllInfo', quiet),

    // Statistics of a day.
    getDayStatistics: post<{ date: string }, Partial<DayStatistics> | null>('/deviceInfo/getDayDeviceStatisticsVO', quiet),
    getDayChecks: get<{ date: string } & PageRequest, Rows<DayRow> | null>('/deviceCheck/getPageByReportForm', quiet),
    getDayUpkeeps: get<{ date: string } & PageRequest, Rows<DayRow> | null>('/deviceUpkeep/getPageByReportForm', quiet),
    getDayRepairs: get<{ date: string } & PageRequest, Rows<DayRow> | null>('/deviceRepair/getPageByReportForm', quiet),
  }
}
/**
 * Derived from the object above, so a new or changed call reaches the type by itself.
 */
export type EquipmentService = ReturnType<typeof createEquipmentService>
