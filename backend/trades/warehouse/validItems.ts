import type { Trade } from '../../factory'
import { materialOf } from '../../warehouse/materials'

export const validItems: Trade = () => ({
  /** Nothing for a material that does not exist. */
  'sm/basic/getValidItemInfoByCode': ({ materialNo }: { materialNo: string }) => {
    const material = materialOf(materialNo)
    if (!material) return undefined
    const { modelName, modelSpec, unitName } = material
    return { itemCode: materialNo, itemName: modelName, itemSpec: modelSpec, unitName }
  },
})
