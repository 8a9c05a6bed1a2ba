import type { DayRange, FilterOption, FilterRow, PickedRow } from '@/components/lists/filterRow'
import { useReply } from '@/kit/reply'
import { treeToArray } from '@/utils/tool'
import type { MouldEdition } from './edition'
import type { MouldType } from './records'
import type { MouldService } from './service'

const optionOf = ({ code, value }: MouldType): FilterOption => ({ value: code, label: value })

/** Options for the mould types of a material, or of all materials. A type that belongs to several materials is listed once. */
export function typeOptions(types: MouldType[], material = ''): FilterOption[] {
  const materials = types.filter(({ code, children }) => children?.length && (!material || code === material))
  const options = treeToArray(materials.flatMap(({ children }) => children!)).map(optionOf)
  return [...new Map(options.map(option => [option.value, option])).values()]
}

/** Loads the options for all mould types. Some editions group them by material. */
export const allTypes =
  ({ service, hasMaterials }: Pick<MouldEdition, 'service' | 'hasMaterials'>) =>
  async (): Promise<FilterOption[]> => {
    const types = await service.getTypes()
    return hasMaterials ? typeOptions(types) : types.map(optionOf)
  }

interface TypeQuery {
  materialAttributes: string
  moldTypeCode: string
}

/** Filters for the mould type, and in some editions for the material. */
export function typeRows(edition: Pick<MouldEdition, 'service' | 'hasMaterials'>): FilterRow<TypeQuery>[] {
  const { service } = edition
  const types: PickedRow<TypeQuery> = { key: 'moldTypeCode', label: '模具分类', options: allTypes(edition) }
  if (!edition.hasMaterials) return [types]
  const options = async () => (await service.getTypes()).filter(({ children }) => children?.length).map(optionOf)
  return [
    { key: 'materialAttributes', label: '物料属性', options },
    {
      ...types,
      below: 'materialAttributes',
      options: async query => typeOptions(await service.getTypes(), query.materialAttributes),
    },
  ]
}

export const dictionaryOptions =
  (service: MouldService, dictCode: Parameters<MouldService['getDictionary']>[0]['dictCode']) =>
  async (): Promise<FilterOption[]> =>
    ((await service.getDictionary({ dictCode })).data ?? []).map(entry => ({ value: entry.dictCode, label: entry.dictValue }))

/** Options for a status filter, and the names of the statuses, since some services send only their codes. */
export function useStates(...[service, dictCode]: Parameters<typeof dictionaryOptions>) {
  const options = useReply<FilterOption[]>(dictionaryOptions(service, dictCode), [])
  void options.ask()
  const nameOf = (state?: string) => options.data.find(({ value }) => value === String(state))?.label
  return { options, nameOf }
}

export const userOptions = (service: MouldService) => async (): Promise<FilterOption[]> =>
  ((await service.getUsers()).data ?? []).map(({ id, realName }) => ({ value: String(id), label: realName }))

/** Query fields for a period of whole days. */
export const periodOf = (days?: DayRange) =>
  days && { queryStartTime: `${days[0]} 00:00:00`, queryEndTime: `${days[1]} 23:59:59` }
