/*
 * Connects the material search of the older inspections to the shared material lists, by
 * translating each search into the parameters of the older service.
 */
import { endpoints } from '@/api/request'
import type { MaterialSource } from '@/business/quality/lists/materials'
import type { MaterialFields } from '@/business/quality/links'
import type { Material } from '@/business/quality/service'

const older = endpoints('/api/vqlqr')
const getMaterialPage = older.get<
  MaterialFields & { keyWord: string; dataType: string; performType: string; currentPage: number; pageSize: number },
  { list?: Material[] | null; pagination?: { total?: number } } | null
>('/ProductCheck/getMaterialPage', { options: { load: false } })

/**
 * The service takes the searched field as a number: a search by `itemCode` sends `dataType` "1".
 */
const fieldNumbers = { itemName: '0', itemCode: '1', itemSpec: '2' }

/** Materials of the older inspections. */
export const olderMaterials: MaterialSource = {
  pageSize: 5,
  // `otherFields` is spread after `fields` and wins for equal names. A missing `performType` is
  // sent as an empty string.
  find: ({ performType = '' }, { searchField, fields, ...otherFields }) =>
    getMaterialPage({
      ...fields,
      ...otherFields,
      dataType: fieldNumbers[searchField],
      // The service expects this spelling.
      performType: performType === 'incomingCheck' ? 'incomeingCheck' : performType,
    }),
}
