import type { IssuePlace, IssueRequest } from '@/api/issues'
import type { Trade } from '../../factory'
import { prodLines, workshops } from '../../production/machines'
import { factories } from '../../warehouse/places'

const categories: Record<string, string[]> = {
  设备异常: ['停机', '异响'],
  物料异常: ['缺料', '来料不良'],
  质量异常: ['尺寸超差'],
}
const categoryNames = Object.keys(categories)

/** What people report when something is abnormal. */
export const exceptions: Trade = ({ problems, newId }) => ({
  'questionTask/listByHeadDictCode': () => categoryNames.map((dictValue, at) => ({ dictCode: String(at + 1), dictValue })),
  'questionTask/queryPmConfigList': ({ questionCategory }: IssuePlace) =>
    (categories[categoryNames[Number(questionCategory) - 1]] ?? []).map((questionDetails, at) => ({
      id: Number(questionCategory) * 100 + at,
      questionDetails,
    })),
  'questionTask/getFactoryList': () => factories.map(({ code, name }) => ({ facCode: code, facDesc: name })),
  'questionTask/getStorehouseList': ({ factoryCode }: IssuePlace) =>
    (factories.find(({ code }) => code === factoryCode)?.below ?? []).map(({ code, name }) => ({ sgCode: code, sgName: name })),
  'questionTask/getWorkshopList': ({ factoryCode }: IssuePlace) =>
    factoryCode === 'F1' ? workshops.map(({ workshopCode, workshopName }) => ({ workshopCode, workshopDesc: workshopName })) : [],
  'questionTask/getProductionLineList': ({ workshopCode }: IssuePlace) =>
    prodLines
      .filter(line => line.workshopCode === workshopCode)
      .map(({ plCode, plDesc }) => ({ workshopCode: plCode, workshopDesc: plDesc })),
  'questionTask/getStationList': ({ productionLineCode }: IssuePlace) =>
    ['上料工位', '检测工位'].map((resDesc, at) => ({ resCode: `${productionLineCode}-${at + 1}`, resDesc })),
  'questionTask/insertPm': (sent: IssueRequest) => {
    const problem = { id: newId('problem'), ...sent }
    problems.unshift(problem)
    return problem
  },
})
