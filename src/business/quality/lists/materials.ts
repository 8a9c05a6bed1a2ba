import type { LinkFields } from '@/kit/pages/link'
import type { inspectedMaterial, MaterialFields } from '../links'
import { quality, type Material } from '../service'

interface MaterialQuery {
  /** Field that is searched for the keyword. */
  searchField: keyof MaterialFields
  keyWord: string
  /** Text that each field has to contain. */
  fields: MaterialFields
  currentPage: number
  pageSize: number
}

/** Service that lists the materials to inspect. */
export interface MaterialSource {
  pageSize: number
  find(
    pageQuery: LinkFields<typeof inspectedMaterial>,
    materialQuery: MaterialQuery,
  ): Promise<{ data: { list?: Material[] | null; pagination?: { total?: number } | null } | null }>
}

export const emptyFields: MaterialFields = { itemName: '', itemCode: '', itemSpec: '' }

export const classicMaterials: MaterialSource = {
  pageSize: 10,
  find: ({ businessScenario = '' }, { searchField, keyWord, fields, ...page }) =>
    quality.getMaterials({ businessScenario, ...fields, ...(keyWord && { [searchField]: keyWord }), ...page }),
}
