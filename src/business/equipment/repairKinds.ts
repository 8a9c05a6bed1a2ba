import type { Option } from '@/kit/notices/pickOne'
import type { EquipmentService } from './service'

/** Options for the kind of a fault or of a repair, which each tenant defines. */
export const repairKinds = (service: EquipmentService, typeCode: 'deviceFaultType' | 'deviceRepairType') => async () =>
  ((await service.getRepairDictionary({ typeCode })).data ?? []).map(({ dictCode, dictValue }): Option => ({
    value: String(dictCode),
    label: dictValue,
  }))
