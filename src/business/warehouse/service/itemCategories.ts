import type { LevelNode } from '@/components/choices/levels'
import { createInventoryService, type ItemCategory } from '.'

const nodesOf = (categories: ItemCategory[]): LevelNode[] =>
  categories.map(({ categorysCode, categoryName, children }) => ({
    value: categorysCode,
    label: categoryName,
    children: nodesOf(children ?? []),
  }))

/** Loads the material categories as a tree for a picker. */
export const askItemCategories = async () =>
  nodesOf((await createInventoryService('/api/kzrim/').getItemCategoryTreeList()).data ?? [])
