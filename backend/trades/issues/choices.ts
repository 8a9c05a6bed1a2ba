import type { IssuePlace } from '@/api/issues'
import type { Trade } from '../../factory'
import { categories, choicesBelow } from '../../issues/choices'
import { factoryList } from '../warehouse/places'
import { statusNames } from './views'

const named = ({ code, name }: { code: string; name: string }) => ({ workshopCode: code, workshopDesc: name })

/** What a report chooses from, and what issues are searched by. */
export const issueChoices: Trade = ({ people }) => ({
  'questionTask/listByHeadDictCode': () => categories.map(({ code, name }) => ({ dictCode: code, dictValue: name })),
  'questionTask/queryPmConfigList': ({ questionCategory }: IssuePlace) =>
    choicesBelow.details(questionCategory).map(({ code, name }) => ({ id: Number(code), questionDetails: name })),
  'questionTask/getFactoryList': () => factoryList,
  'questionTask/getStorehouseList': ({ factoryCode }: IssuePlace) =>
    choicesBelow.storehouses(factoryCode).map(({ code, name }) => ({ sgCode: code, sgName: name })),
  'questionTask/getWorkshopList': ({ factoryCode }: IssuePlace) => choicesBelow.workshops(factoryCode).map(named),
  'questionTask/getProductionLineList': ({ workshopCode }: IssuePlace) => choicesBelow.lines(workshopCode).map(named),
  'questionTask/getStationList': ({ productionLineCode }: IssuePlace) =>
    choicesBelow.stations(productionLineCode).map(({ code, name }) => ({ resCode: code, resDesc: name })),
  'questionTask/queryStatusList': (_: object, call) =>
    Object.entries(statusNames(call)).map(([dictCode, dictValue]) => ({ dictCode, dictValue })),
  'questionTask/queryUserList': () => people.map(({ id, realName }) => ({ id, realName })),
})
