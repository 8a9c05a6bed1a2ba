/*
 * Loads the category tree, flattens it so that parents can be chosen as well as leaves, and
 * returns a function that offers the result with the current choice.
 */
import { usePickList } from '@/components/form/usePickList'
import { pickOne, type Option } from '@/kit/notices/pickOne'
import { useReply } from '@/kit/reply'
import { treeToArray } from '@/utils/tool'
import type { InventoryService } from '../service'

/** Has the user pick one of the material categories, whatever their depth. */
export function useCategoryChoice(service: InventoryService) {
  const pickFrom = usePickList(useReply(async () => (await service.getItemCategoryTreeList()).data, []))
  return async (chosen: string): Promise<Option | undefined> => {
    const options = treeToArray(await pickFrom()).map(({ categorysCode, categoryName }) => ({
      value: categorysCode,
      label: categoryName,
    }))
    // Without categories no picker opens, and the caller gets undefined.
    return options.length ? pickOne('物料分类', options, chosen) : undefined
  }
}
