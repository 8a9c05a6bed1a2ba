/*
 * Translates moulds from the production data into the flat, coded fields that the mould records
 * use. `mouldFields` gives the descriptive part, which repairs and checks copy, and `mouldView`
 * adds state and place for a list row. Type and state codes are resolved through the two tables
 * here.
 */
import { mouldMaterials, type Mould, type MouldState } from '../production/moulds'
import { pathOf } from '../warehouse/places'

/**
 * Flattens materials and their types into one row for each type, so a type code alone leads to its
 * material. The material's own code and name get new keys, or they would overwrite those of the
 * type.
 */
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
  // The type of a mould must occur in `mouldMaterials`; otherwise reading its name below throws.
  const typeEntry = typesWithMaterial.find(({ code }) => code === type)!
  return {
    moldNo,
    moldCode,
    moldName,
    moldSpec,
    moldTypeCode: type,
    moldTypeCodeStr: typeEntry.name,
    materialProperties: typeEntry.materialCode,
    materialPropertiesStr: typeEntry.materialName,
  }
}

/** A mould as a row of the list of moulds, with its state and its place. */
export function mouldView(mould: Mould) {
  const { state, id, place = { factoryCode: '', warehouseCode: '', shelfAreaCode: '', shelfCode: '' }, outForOrder } = mould
  // Searches the table in reverse, from state to code: "stored" gives "1" and 在库.
  const [status, { name }] = Object.entries(mouldStates).find(([, entry]) => entry.state === state)!
  // A mould under repair can keep its place, to which `release` returns it, so the place is shown
  // only while the mould is stored.
  const isStored = state === 'stored'
  return {
    ...mouldFields(mould),
    id,
    status,
    statusStr: name,
    productionWorkNo: outForOrder ?? '',
    factoryCode: isStored ? place.factoryCode : '',
    warehouseCode: isStored ? place.warehouseCode : '',
    warehouseArea: isStored ? place.shelfAreaCode : '',
    warehouseSpace: isStored ? place.shelfCode : '',
    warehouseStr: isStored
      ? pathOf(place)
          .slice(1)
          .map(level => level.name)
          .join('/')
      : '',
  }
}
