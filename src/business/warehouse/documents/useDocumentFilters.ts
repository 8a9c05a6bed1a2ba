/*
 * Joins the filter state of `useFilters` with a list of material properties that is requested as
 * soon as the function is called. That one list supplies the options of a filter row and also
 * turns the property code of a document into its name.
 */
import type { DayRange, FilterOption, PickedRow } from '@/components/lists/filterRow'
import { useFilters } from '@/components/lists/useFilters'
import { useReply } from '@/kit/reply'
import type { DocumentState, InventoryService } from '../service'

interface Query {
  status: string
  materialProperties: string
  orderDate: DayRange | ''
}

/** Filters that all document lists share: status, material property and document date. */
export function useDocumentFilters(
  service: Pick<InventoryService, 'queryItemPropertyList'>,
  statusOptions: PickedRow<Query>['options'],
  reload: () => unknown,
) {
  const properties = useReply<FilterOption[]>(
    async () =>
      (await service.queryItemPropertyList({ propertyName: '' })).data?.map(({ propertyCode, propertyName }) => ({
        value: propertyCode,
        label: propertyName,
      })),
    [],
  )
  // Not awaited, so the filters can be used before the properties arrive.
  void properties.ask()

  return {
    ...useFilters<Query>({ status: '', materialProperties: '', orderDate: '' }, reload, {
      rows: [
        { key: 'status', label: '单据状态', options: statusOptions },
        { key: 'materialProperties', label: '物资属性', options: properties },
        { key: 'orderDate', label: '单据日期' },
      ],
    }),
    // While the list is still empty, or if it lacks the code, the code itself is returned:
    // `CUSTOMER` stays `CUSTOMER`.
    propertyName: ({ materialProperties }: DocumentState) =>
      properties.data.find(({ value }) => value === materialProperties)?.label ?? materialProperties,
  }
}

export type DocumentFilters = ReturnType<typeof useDocumentFilters>
