import { treeToArray } from '@/utils/tool'
import type { InventoryService } from '../service'

/** Filter by material category. Categories of all levels are offered. */
export const categoryRow = (service: InventoryService) => ({
  key: 'modelCategory' as const,
  label: '物料分类',
  options: async () =>
    treeToArray((await service.getItemCategoryTreeList()).data ?? []).map(({ categorysCode, categoryName }) => ({
      value: categorysCode,
      label: categoryName,
    })),
})
