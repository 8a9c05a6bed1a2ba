/*
 * Provides the choices for reporting a problem: its category and details, and the place from
 * factory down to station. Each list depends on the choice made before it, which arrives as a code
 * in the request. Submitting returns a new id and stores nothing here.
 */
import type { IssuePlace } from '@/api/issues'
import type { Trade } from '../../factory'
import { prodLines } from '../../production/machines'
import { factoryList, placeLists } from '../warehouse/places'
import { workshopList } from './workplaces'

/**
 * The order matters: a category's code is its position counted from 1.
 */
const categories: Record<string, string[]> = {
  设备异常: ['停机', '异响'],
  物料异常: ['缺料', '来料不良'],
  质量异常: ['尺寸超差'],
}
/**
 * Text keys keep the order in which they are written, so codes and names agree. Code 2 picks index
 * 1, 物料异常, and its details get the ids 200 and 201. A missing or unknown code picks no name and
 * ends in an empty list.
 */
const categoryNames = Object.keys(categories)

/** What people report when something is abnormal. */
export const exceptions: Trade = ({ newId, stock }) => ({
  'questionTask/listByHeadDictCode': () => categoryNames.map((dictValue, at) => ({ dictCode: String(at + 1), dictValue })),
  'questionTask/queryPmConfigList': ({ questionCategory }: IssuePlace) =>
    (categories[categoryNames[Number(questionCategory) - 1]] ?? []).map((questionDetails, at) => ({
      id: Number(questionCategory) * 100 + at,
      questionDetails,
    })),
  'questionTask/getFactoryList': () => factoryList,
  'questionTask/getStorehouseList': ({ factoryCode = '' }: IssuePlace) => placeLists({ facCode: factoryCode }, stock).sgList,
  'questionTask/getWorkshopList': ({ factoryCode }: IssuePlace) => (factoryCode === 'F1' ? workshopList : []),
  'questionTask/getProductionLineList': ({ workshopCode }: IssuePlace) =>
    prodLines
      .filter(line => line.workshopCode === workshopCode)
      .map(({ plCode, plDesc }) => ({ workshopCode: plCode, workshopDesc: plDesc })),
  'questionTask/getStationList': ({ productionLineCode }: IssuePlace) =>
    ['上料工位', '检测工位'].map((resDesc, at) => ({ resCode: `${productionLineCode}-${at + 1}`, resDesc })),
  'questionTask/insertPm': () => ({ id: newId('problem') }),
})
