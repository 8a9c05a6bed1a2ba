import type { MouldQuery } from '@/business/moulds/service'
import { envelope } from '../../answers'
import type { Trade } from '../../factory'
import { mouldFaults, repairStates } from '../../moulds/repairs'
import { mouldStates, mouldView, typesWithMaterial } from '../../moulds/fields'
import { upkeepStates } from '../../moulds/upkeep'
import { mouldKinds, mouldMaterials } from '../../production/moulds'
import { pageOf } from '../../records'
import { factories, treeOf } from '../../warehouse/places'

export interface PageParams {
  currentPage?: string | number
  pageSize?: string | number
}
/** One page of a list. The services for moulds name the page number `currentPage`. */
export const rowsOf = <Row>(rows: Row[], { currentPage, pageSize }: PageParams) => pageOf(rows, { pageNo: currentPage, pageSize })
/** Whether one of the texts contains the keyword. True without a keyword. */
export const containsKeyword = (keyword: string | undefined, ...texts: (string | undefined)[]) =>
  !keyword || texts.some(text => text?.toLowerCase().includes(keyword.trim().toLowerCase()))
/** Whether a mould type matches a filter, which is the code of a type, or of a material with all its types. */
export const isOfType = (filter: string | undefined, type = '') =>
  !filter || [type, typesWithMaterial.find(({ code }) => code === type)?.materialCode].includes(filter)

const dictionaries: Record<string, Record<string, string>> = {
  emergencyLevel: { 1: '一般', 2: '紧急' },
  repairStatus: repairStates,
  routineStatus: { 1: '待点检', 2: '已点检', 3: '已作废' },
  maintainStatus: upkeepStates,
  moldInfoStatus: Object.fromEntries(Object.entries(mouldStates).map(([code, { name }]) => [code, name])),
}

/** Kinds of moulds that match a keyword. Any number of pieces can be put away. */
const matchingKinds = (keyword?: string) =>
  mouldKinds
    .filter(({ moldCode, moldName, moldSpec }) => containsKeyword(keyword, moldCode, moldName, moldSpec))
    .map(({ moldCode, moldName, moldSpec, type }) => ({
      id: `mouldItem-${moldCode}`,
      moldCode,
      mouldName: moldName,
      mouldSpec: moldSpec,
      mouldCategoryName: typesWithMaterial.find(({ code }) => code === type)!.name,
    }))
/** A kind of mould with the general item fields of the older service. */
const asItem = ({ id, moldCode, mouldName, mouldSpec, mouldCategoryName }: ReturnType<typeof matchingKinds>[number]) => ({
  id,
  itemCode: moldCode,
  itemName: mouldName,
  itemSpec: mouldSpec,
  itemTypeName: mouldCategoryName,
})

/** Reply envelope of the directory services. */
const resultEnvelope = (result: object[]) => envelope({ code: 200, message: '', result })

/** Accounts of the people in charge of the moulds. In most editions, only they and managers may do upkeep. */
export const mouldKeepers = [
  ['hanxue', 'dengwei'],
  ['arvelin', 'quondel', 'pelmora', 'ostrelk', 'kelvarn'],
]

/** Choices for the pages about moulds. */
export const mouldLookups: Trade = ({ people, moulds: { moulds } }) => ({
  'dict/listByHeadDictCode': ({ dictCode }: { dictCode: string }) =>
    Object.entries(dictionaries[dictCode] ?? {}).map(([code, name]) => ({ dictCode: code, dictValue: name })),
  'moldFault/queryList': () => mouldFaults,
  'moldPersonnel/queryList': () =>
    mouldKeepers.map(accounts => {
      const staff = people.filter(({ account }) => accounts.includes(account))
      return {
        relatedPersonnel: staff.map(({ id }) => id).join(','),
        relatedPersonnelStr: staff.map(({ realName }) => realName).join(','),
      }
    }),
  'external/getUsersInfoList': () => resultEnvelope(people.map(({ id, realName }) => ({ id, realName }))),
  'external/getFacSgAll': () => resultEnvelope(treeOf(factories)),
  'external/getItemTypeInfoListByPLabel': () =>
    resultEnvelope(
      mouldMaterials.map(({ code, name, types }) => ({
        code,
        value: name,
        children: types.map(type => ({ code: type.code, value: type.name, children: null })),
      })),
    ),
  'moldCategory/queryPage': (page: PageParams) =>
    rowsOf(
      typesWithMaterial.map(({ code, name }) => ({ categoryCode: code, categoryName: name })),
      page,
    ),
  'external/getItemInfoListAndFac': ({ keyword }: { keyword?: string }) => resultEnvelope(matchingKinds(keyword).map(asItem)),
  'mouldInfo/queryPage': ({ keyword, ...page }: { keyword?: string } & PageParams) => rowsOf(matchingKinds(keyword), page),

  'moldInfo/queryPageMo': ({ inKeyword, outKeyword, ...filters }: MouldQuery & PageParams) => {
    const places = ['factoryCode', 'warehouseCode', 'warehouseArea', 'warehouseSpace'] as const
    const matchingMoulds = moulds.map(mouldView).filter(mould => {
      const texts = [mould.moldName, mould.moldCode, mould.moldSpec, mould.moldNo]
      return (
        containsKeyword(outKeyword, ...texts) &&
        containsKeyword(inKeyword, ...texts, mould.productionWorkNo) &&
        (!filters.status || mould.status === filters.status) &&
        isOfType(filters.moldTypeCode, mould.moldTypeCode) &&
        (!filters.materialProperties || mould.materialProperties === filters.materialProperties) &&
        places.every(level => !filters[level] || mould[level] === filters[level])
      )
    })
    return rowsOf(matchingMoulds, filters)
  },
})
