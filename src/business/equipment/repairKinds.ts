import type { Option } from '@/kit/notices/pickOne'
import type { EquipmentService } from './service'

/** The kinds of faults, or of repairs, as the tenant calls them. */
export const repairKinds = (service: EquipmentService, typeCode: 'deviceFaultType' | 'deviceRepairType') => async () =>
  ((await service.getRepairDictionary({ typeCode })).data ?? []).map(({ dictCode, dictValue }): Option => ({
    value: String(dictCode),
    label: dictValue,
  }))
