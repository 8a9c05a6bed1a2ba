/*
 * Describes the filter rows of the issue list and hands them to `useFilters` together with an
 * empty query and the reload function. The options come from the service of the edition, and its
 * `word` completes the labels. The tab and the searched number are not filters here, so the query
 * type leaves them out.
 */
import { issueChoices } from '@/components/issues/issueChoices'
import type { FilterRow } from '@/components/lists/filterRow'
import { useFilters } from '@/components/lists/useFilters'
import type { IssueEdition } from '../edition'
import type { IssueQuery } from '../service'

type Query = Omit<IssueQuery, 'questionRequisition' | 'headQuery'>
const emptyQuery: Query = {
  status: '',
  factoryCode: '',
  storehouseCode: '',
  workshopCode: '',
  productionLineCode: '',
  stationCode: '',
  questionCategory: '',
  questionDetails: '',
  sponsorUser: '',
  responseUser: '',
}

/** Filters of the list. Those that depend on another one, such as workshop on factory, come after it. */
export function useIssueFilters({ service, word }: IssueEdition, reload: () => unknown) {
  const lists = issueChoices(service)
  // Ids may be numbers or strings, so they become strings to serve as option values. Without data
  // the result is undefined.
  const people = async () => (await service.getUsers()).data?.map(({ id, realName }) => ({ value: String(id), label: realName }))
  // `below` names the row that this one depends on. A row that has one also needs it chosen first:
  // 工位 cannot open before 生产单元 has a value.
  const level = (key: keyof typeof lists, label: string, below?: keyof typeof lists): FilterRow<Query> => ({
    key,
    label,
    options: lists[key],
    below,
    needsAbove: !!below,
  })

  return useFilters(emptyQuery, reload, {
    rows: [
      {
        key: 'status',
        label: '状态',
        options: async () =>
          (await service.getStatuses()).data?.map(({ dictCode, dictValue }) => ({ value: String(dictCode), label: dictValue })),
      },
      level('questionCategory', `${word}类别`),
      level('questionDetails', `${word}明细`, 'questionCategory'),
      level('factoryCode', '工厂'),
      level('storehouseCode', '仓库', 'factoryCode'),
      level('workshopCode', '生产车间', 'factoryCode'),
      level('productionLineCode', '生产单元', 'workshopCode'),
      level('stationCode', '工位', 'productionLineCode'),
      { key: 'sponsorUser', label: '发起人', options: people, chip: userName => `发起人：${userName}` },
      { key: 'responseUser', label: '处理人', options: people, chip: userName => `处理人：${userName}` },
    ],
  })
}
