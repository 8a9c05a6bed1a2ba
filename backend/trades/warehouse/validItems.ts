import type { Trade } from '../../factory'
import { materialOf } from '../../warehouse/materials'
import { labelFields, placeFields } from '../../warehouse/places'
import { secondUnits } from './materials'

export const validItems: Trade = ({ stock }) => ({
  /** Returns the material with a place where it is in stock. Undefined if the material does not exist. */
  'sm/basic/getValidItemInfoByCode': ({ materialNo }: { materialNo: string }) => {
    const material = materialOf(materialNo)
    if (!material) return undefined
    const { modelName, modelSpec, unitName } = material
    const record = stock.records.find(entry => entry.materialNo === materialNo && stock.available(entry) > 0)
    return {
      itemCode: materialNo,
      itemName: modelName,
      itemSpec: modelSpec,
      unitName,
      auxiliaryUnitList: secondUnits(materialNo),
      ...(record && labelFields(placeFields(record))),
    }
  },
})
