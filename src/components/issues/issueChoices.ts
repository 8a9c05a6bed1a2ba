/*
 * Builds the option loaders for the fields of an issue report. Each loader takes the codes
 * selected so far, sends its request when it is called, and turns the reply into values with
 * labels. The codes form a chain: the factory decides the storehouses and workshops, the workshop
 * its production lines, and the line its stations. The request mode is passed on to every request.
 */
import type { IssuePlace, IssueService } from '@/api/issues'
import type { backgroundCall } from '@/api/request'
import type { Option } from '@/kit/notices/pickOne'

/**
 * Joins a request and a mapping into one loader. A reply whose data is null gives an empty list; a
 * failed request rejects, and the caller has to handle that.
 */
const optionsFrom =
  <Entry>(ask: (place: IssuePlace) => Promise<{ data: Entry[] | null }>, optionOf: (entry: Entry) => Option) =>
  async (place: IssuePlace): Promise<Option[]> =>
    ((await ask(place)).data ?? []).map(optionOf)

/**
 * Also used for production lines, whose records carry their code and text in the same two fields.
 */
const workshopOf = ({ workshopCode, workshopDesc }: { workshopCode: string; workshopDesc: string }) => ({
  value: workshopCode,
  label: workshopDesc,
})

/**
 * Functions that load the options for each code of a report, which depend on the codes selected before. `requestMode`:
 * `backgroundCall` if the user has not asked for the options.
 */
export const issueChoices = (issues: IssueService, requestMode?: typeof backgroundCall) => ({
  questionCategory: optionsFrom(
    () => issues.getDictionary({ dictCode: 'questionCategory' }, requestMode),
    ({ dictCode, dictValue }) => ({ value: String(dictCode), label: dictValue }),
  ),
  questionDetails: optionsFrom(
    ({ questionCategory = '' }) => issues.getDetails({ questionCategory }, requestMode),
    ({ id, questionDetails }) => ({ value: String(id), label: questionDetails }),
  ),
  factoryCode: optionsFrom(
    () => issues.getFactories(undefined, requestMode),
    ({ facCode, facDesc }) => ({ value: facCode, label: facDesc }),
  ),
  storehouseCode: optionsFrom(
    ({ factoryCode }) => issues.getStorehouses({ factoryCode }, requestMode),
    ({ sgCode, sgName }) => ({ value: sgCode, label: sgName }),
  ),
  workshopCode: optionsFrom(({ factoryCode }) => issues.getWorkshops({ factoryCode }, requestMode), workshopOf),
  productionLineCode: optionsFrom(({ workshopCode }) => issues.getProductionLines({ workshopCode }, requestMode), workshopOf),
  stationCode: optionsFrom(
    ({ productionLineCode }) => issues.getStations({ productionLineCode }, requestMode),
    ({ resCode, resDesc }) => ({ value: resCode, label: resDesc }),
  ),
})
