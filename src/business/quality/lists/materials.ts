import type { GivenTo } from '@/kit/pages/link'
import type { inspectedMaterial, MaterialFields } from '../links'
import { quality, type Material } from '../service'

interface MaterialQuestion {
  /** The field in which the typed text is looked for. */
  by: keyof MaterialFields
  keyWord: string
  /** What each field has to contain. */
  fields: MaterialFields
  currentPage: number
  pageSize: number
}

/** A service that knows the materials to inspect. */
export interface MaterialSource {
  pageSize: number
  find(
    given: GivenTo<typeof inspectedMaterial>,
    question: MaterialQuestion,
  ): Promise<{ data: { list?: Material[] | null; pagination?: { total?: number } | null } | null }>
}

export const noFields: MaterialFields = { itemName: '', itemCode: '', itemSpec: '' }

export const classicMaterials: MaterialSource = {
  pageSize: 10,
  find: ({ businessScenario = '' }, { by, keyWord, fields, ...page }) =>
    quality.getMaterials({ businessScenario, ...fields, ...(keyWord && { [by]: keyWord }), ...page }),
}
