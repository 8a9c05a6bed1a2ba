/*
 * Maps request paths to handlers that turn shared choice lists into the field names of each reply.
 * The places form a chain: a factory code yields storehouses and workshops, a workshop code yields
 * production lines, and a line code yields stations, so a client asks level by level. Nothing is
 * stored here, and the status names vary with the path of the call.
 */
import type { IssuePlace } from '@/api/issues'
import type { Trade } from '../../factory'
import { categories, choicesBelow } from '../../issues/choices'
import { factoryList } from '../warehouse/places'
import { statusNames } from './views'

/**
 * Serves workshops and production lines alike, so a line is also returned as `workshopCode` and
 * `workshopDesc`.
 */
const workshopFields = ({ code, name }: { code: string; name: string }) => ({ workshopCode: code, workshopDesc: name })

/** Choices for reporting and searching issues. */
export const issueChoices: Trade = ({ people }) => ({
  'questionTask/listByHeadDictCode': () => categories.map(({ code, name }) => ({ dictCode: code, dictValue: name })),
  'questionTask/queryPmConfigList': ({ questionCategory }: IssuePlace) =>
    choicesBelow.details(questionCategory).map(({ code, name }) => ({ id: Number(code), questionDetails: name })),
  'questionTask/getFactoryList': () => factoryList,
  'questionTask/getStorehouseList': ({ factoryCode }: IssuePlace) =>
    choicesBelow.storehouses(factoryCode).map(({ code, name }) => ({ sgCode: code, sgName: name })),
  'questionTask/getWorkshopList': ({ factoryCode }: IssuePlace) => choicesBelow.workshops(factoryCode).map(workshopFields),
  'questionTask/getProductionLineList': ({ workshopCode }: IssuePlace) => choicesBelow.lines(workshopCode).map(workshopFields),
  'questionTask/getStationList': ({ productionLineCode }: IssuePlace) =>
    choicesBelow.stations(productionLineCode).map(({ code, name }) => ({ resCode: code, resDesc: name })),
  'questionTask/queryStatusList': (_: object, call) =>
    Object.entries(statusNames(call)).map(([dictCode, dictValue]) => ({ dictCode, dictValue })),
  'questionTask/queryUserList': () => people.map(({ id, realName }) => ({ id, realName })),
})
