/*
 * Loads materials page by page and turns each record into a row to choose from, which carries the
 * material itself as its choice.
 */
import type { ChoicePage, ChoiceRow } from '@/components/choices/choices'
import { materialOfItem, type ChosenMaterial } from '../materials'
import { outsourcing } from '../service'

export const materialRow = (choice: ChosenMaterial): ChoiceRow<ChosenMaterial> => ({
  title: choice.name,
  caption: choice.code,
  fields: [['规格型号：', choice.spec]],
  choice,
})

/** Loads one page of all materials. */
export async function loadItems({ keyWord, categorysCode, ...page }: ChoicePage) {
  // The search text is renamed for the service. Without a category the spread adds nothing, so the
  // field is left out.
  const requestBody = { ...page, keyword: keyWord, ...(categorysCode && { categorysCode }) }
  const { data } = await outsourcing.queryListItemInfoPage(requestBody)
  return { total: data?.total, list: data?.list?.map(row => materialRow(materialOfItem(row))) }
}
