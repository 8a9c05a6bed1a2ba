import { usePickList } from '@/components/form/usePickList'
import { useFilters } from '@/components/lists/useFilters'
import { pickOne, type Option } from '@/kit/notices/pickOne'
import { useReply } from '@/kit/reply'
import type { DocumentState, InventoryService, MaterialProperty } from '../service'

interface Query {
  status: string
  materialProperties: string
  orderDate: [start: string, end: string] | ''
}

/** What every list of documents can be narrowed by: how far they are, whose goods they book, and their date. */
export function useDocumentFilters(
  service: Pick<InventoryService, 'queryItemPropertyList'>,
  states: () => Promise<Option[]>,
  reload: () => void,
) {
  const filters = useFilters<Query>({ status: '', materialProperties: '', orderDate: '' }, reload)
  const properties = useReply<MaterialProperty[]>(
    async () => (await service.queryItemPropertyList({ propertyName: '' })).data,
    [],
  )
  void properties.ask()
  const pickProperty = usePickList(properties)

  async function choose(key: 'status' | 'materialProperties', label: string, options: Option[]) {
    const chosen = await pickOne(label, options, filters.query[key])
    if (chosen) filters.choose(key, chosen.value, chosen.label)
  }

  return {
    ...filters,
    chooseStatus: async () => choose('status', '单据状态', await states()),
    async chooseProperty() {
      const options = (await pickProperty()).map(entry => ({ value: entry.propertyCode, label: entry.propertyName }))
      await choose('materialProperties', '物资属性', options)
    },
    propertyName: ({ materialProperties }: DocumentState) =>
      properties.data.find(({ propertyCode }) => propertyCode === materialProperties)?.propertyName ?? materialProperties,
  }
}

export type DocumentFilters = ReturnType<typeof useDocumentFilters>
