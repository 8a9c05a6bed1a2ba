import type { MouldsAsked } from '@/business/moulds/service'
import { envelope } from '../../answers'
import type { Trade } from '../../factory'
import { mouldFaults, repairStates } from '../../moulds/repairs'
import { mouldStates, mouldView, typesWithMaterial } from '../../moulds/fields'
import { upkeepStates } from '../../moulds/upkeep'
import { mouldKinds, mouldMaterials } from '../../production/moulds'
import { pageOf } from '../../records'
import { factories, treeOf } from '../../warehouse/places'

export interface Paged {
  currentPage?: string | number
  pageSize?: string | number
}
/** Lists are asked by `currentPage`. */
export const rowsOf = <Row>(rows: Row[], { currentPage, pageSize }: Paged) => pageOf(rows, { pageNo: currentPage, pageSize })
/** Whether one of these texts holds what somebody has typed. */
export const holds = (keyword: string | undefined, ...texts: (string | undefined)[]) =>
  !keyword || texts.some(text => text?.toLowerCase().includes(keyword.trim().toLowerCase()))
/** A material stands for all its types. */
export const isOfType = (asked: string | undefined, type = '') =>
  !asked || [type, typesWithMaterial.find(({ code }) => code === type)?.materialCode].includes(asked)

const dictionaries: Record<string, Record<string, string>> = {
  emergencyLevel: { 1: '一般', 2: '紧急' },
  repairStatus: repairStates,
  routineStatus: { 1: '待点检', 2: '已点检', 3: '已作废' },
  maintainStatus: upkeepStates,
  moldInfoStatus: Object.fromEntries(Object.entries(mouldStates).map(([code, { name }]) => [code, name])),
}

/** A mould of which any number of pieces can be put on shelves. */
const arriving = (keyword?: string) =>
  mouldKinds
    .filter(({ moldCode, moldName, moldSpec }) => holds(keyword, moldCode, moldName, moldSpec))
    .map(({ moldCode, moldName, moldSpec, type }) => ({
      id: `mouldItem-${moldCode}`,
      moldCode,
      mouldName: moldName,
      mouldSpec: moldSpec,
      mouldCategoryName: typesWithMaterial.find(({ code }) => code === type)!.name,
    }))
/** The older service names them as it does all goods. */
const asItem = ({ id, moldCode, mouldName, mouldSpec, mouldCategoryName }: ReturnType<typeof arriving>[number]) => ({
  id,
  itemCode: moldCode,
  itemName: mouldName,
  itemSpec: mouldSpec,
  itemTypeName: mouldCategoryName,
})

/** Directories answer so. */
const inResult = (result: object[]) => envelope({ code: 200, message: '', result })

/** Who looks after the moulds where not everybody may. */
export const personnel = [
  ['hanxue', 'dengwei'],
  ['arvelin', 'quondel', 'pelmora', 'ostrelk', 'kelvarn'],
]

/** What the pages about moulds offer to choose from. */
export const mouldLookups: Trade = ({ people, moulds: { moulds } }) => ({
  'dict/listByHeadDictCode': ({ dictCode }: { dictCode: string }) =>
    Object.entries(dictionaries[dictCode] ?? {}).map(([code, name]) => ({ dictCode: code, dictValue: name })),
  'moldFault/queryList': () => mouldFaults,
  'moldPersonnel/queryList': () =>
    personnel.map(accounts => {
      const staff = people.filter(({ account }) => accounts.includes(account))
      return {
        relatedPersonnel: staff.map(({ id }) => id).join(','),
        relatedPersonnelStr: staff.map(({ realName }) => realName).join(','),
      }
    }),
  'external/getUsersInfoList': () => inResult(people.map(({ id, realName }) => ({ id, realName }))),
  'external/getFacSgAll': () => inResult(treeOf(factories)),
  'external/getItemTypeInfoListByPLabel': () =>
    inResult(
      mouldMaterials.map(({ code, name, types }) => ({
        code,
        value: name,
        children: types.map(type => ({ code: type.code, value: type.name, children: null })),
      })),
    ),
  'moldCategory/queryPage': (page: Paged) =>
    rowsOf(
      typesWithMaterial.map(({ code, name }) => ({ categoryCode: code, categoryName: name })),
      page,
    ),
  'external/getItemInfoListAndFac': ({ keyword }: { keyword?: string }) => inResult(arriving(keyword).map(asItem)),
  'mouldInfo/queryPage': ({ keyword, ...page }: { keyword?: string } & Paged) => rowsOf(arriving(keyword), page),

  'moldInfo/queryPageMo': ({ inKeyword, outKeyword, ...asked }: MouldsAsked & Paged) => {
    const places = ['factoryCode', 'warehouseCode', 'warehouseArea', 'warehouseSpace'] as const
    const found = moulds.map(mouldView).filter(mould => {
      const texts = [mould.moldName, mould.moldCode, mould.moldSpec, mould.moldNo]
      return (
        holds(outKeyword, ...texts) &&
        holds(inKeyword, ...texts, mould.productionWorkNo) &&
        (!asked.status || mould.status === asked.status) &&
        isOfType(asked.moldTypeCode, mould.moldTypeCode) &&
        (!asked.materialProperties || mould.materialProperties === asked.materialProperties) &&
        places.every(level => !asked[level] || mould[level] === asked[level])
      )
    })
    return rowsOf(found, asked)
  },
})
