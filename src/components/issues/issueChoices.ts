import type { IssuePlace, IssueService } from '@/api/issues'
import type { aside } from '@/api/request'
import type { Option } from '@/kit/notices/pickOne'

const list =
  <Entry>(ask: (chosen: IssuePlace) => Promise<{ data: Entry[] | null }>, optionOf: (entry: Entry) => Option) =>
  async (chosen: IssuePlace): Promise<Option[]> =>
    ((await ask(chosen)).data ?? []).map(optionOf)

const workshopOf = ({ workshopCode, workshopDesc }: { workshopCode: string; workshopDesc: string }) => ({
  value: workshopCode,
  label: workshopDesc,
})

/** What can be chosen for each code of a report, by what is chosen above it. `how`: nobody has asked for it. */
export const issueChoices = (issues: IssueService, how?: typeof aside) => ({
  questionCategory: list(
    () => issues.getDictionary({ dictCode: 'questionCategory' }, how),
    ({ dictCode, dictValue }) => ({ value: String(dictCode), label: dictValue }),
  ),
  questionDetails: list(
    ({ questionCategory = '' }) => issues.getDetails({ questionCategory }, how),
    ({ id, questionDetails }) => ({ value: String(id), label: questionDetails }),
  ),
  factoryCode: list(
    () => issues.getFactories(undefined, how),
    ({ facCode, facDesc }) => ({ value: facCode, label: facDesc }),
  ),
  storehouseCode: list(
    ({ factoryCode }) => issues.getStorehouses({ factoryCode }, how),
    ({ sgCode, sgName }) => ({ value: sgCode, label: sgName }),
  ),
  workshopCode: list(({ factoryCode }) => issues.getWorkshops({ factoryCode }, how), workshopOf),
  productionLineCode: list(({ workshopCode }) => issues.getProductionLines({ workshopCode }, how), workshopOf),
  stationCode: list(
    ({ productionLineCode }) => issues.getStations({ productionLineCode }, how),
    ({ resCode, resDesc }) => ({ value: resCode, label: resDesc }),
  ),
})
