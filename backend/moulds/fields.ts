import { mouldMaterials, type Mould, type MouldState } from '../production/moulds'
import { pathOf } from '../warehouse/places'

export const typesWithMaterial = mouldMaterials.flatMap(({ code, name, types }) =>
  types.map(type => ({ ...type, materialCode: code, materialName: name })),
)

/** The states of moulds by their codes. */
export const mouldStates: Record<string, { state: MouldState; name: string }> = {
  1: { state: 'stored', name: '在库' },
  2: { state: 'out', name: '已出库' },
  3: { state: 'repaired', name: '维修中' },
  4: { state: 'new', name: '待上架' },
  5: { state: 'scrapped', name: '已报废' },
}

/** A mould as the records of its service describe it. */
export function mouldFields({ moldNo, moldCode, moldName, moldSpec, type }: Mould) {
  const known = typesWithMaterial.find(({ code }) => code === type)!
  return {
    moldNo,
    moldCode,
    moldName,
    moldSpec,
    moldTypeCode: type,
    moldTypeCodeStr: known.name,
    materialProperties: known.materialCode,
    materialPropertiesStr: known.materialName,
  }
}

/** The same in the list of moulds, with its state and its place. */
export function mouldView(mould: Mould) {
  const { state, id, place = { factoryCode: '', warehouseCode: '', shelfAreaCode: '', shelfCode: '' }, outFor } = mould
  const [status, { name }] = Object.entries(mouldStates).find(([, known]) => known.state === state)!
  const isThere = state === 'stored'
  return {
    ...mouldFields(mould),
    id,
    status,
    statusStr: name,
    productionWorkNo: outFor ?? '',
    factoryCode: isThere ? place.factoryCode : '',
    warehouseCode: isThere ? place.warehouseCode : '',
    warehouseArea: isThere ? place.shelfAreaCode : '',
    warehouseSpace: isThere ? place.shelfCode : '',
    warehouseStr: isThere
      ? pathOf(place)
          .slice(1)
          .map(level => level.name)
          .join('/')
      : '',
  }
}
