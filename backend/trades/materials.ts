/*
 * Answers the questions of the material picker: the category tree, small code lists and the
 * materials themselves. The material query filters either the whole catalogue or the stock lying
 * at the requested place, depending on `type`, and cuts the page last. Both ways use the same
 * filter and the same item fields, so the rows look alike, except that stock rows also carry a
 * place and an available quantity.
 */
import type { Trade } from '../factory'
import { pageOf } from '../records'
import { categories, materialOf, materials, type Material } from '../warehouse/materials'
import { placeFields, type PlaceCodes } from '../warehouse/places'
import { grouped, stockFields } from '../warehouse/stock'

/**
 * `keyWord` and `itemCategorysCode` default to empty text, which is contained in any text and
 * starts any code, so leaving them out filters nothing. An empty `materialsType` is skipped too.
 */
interface Question extends Partial<PlaceCodes> {
  type: 'OTHER_IN' | 'OTHER_OUT'
  keyWord?: string
  itemCategorysCode?: string
  materialsType?: string
  paginationVO: { pageNo: number; pageSize: number }
}

/** Lists of choices by their codes. */
const choices: Record<string, Record<string, string>> = {
  qualityProperty: { QUALIFIED: '合格品', PENDING: '待检品', DEFECTIVE: '不良品' },
  materialsType: { BOUGHT: '采购件', MADE: '自制件' },
}

/**
 * Derived, not stored: the exact category `GOODS` counts as made, all others as bought.
 */
const typeOf = ({ category }: Material) => (category === 'GOODS' ? 'MADE' : 'BOUGHT')

/** The code of a category begins with that of the one above it. */
const fits = ({ keyWord = '', itemCategorysCode = '', materialsType }: Question, material: Material) =>
  [material.materialNo, material.modelName, material.modelSpec].some(text => text.includes(keyWord)) &&
  material.category.startsWith(itemCategorysCode) &&
  (!materialsType || typeOf(material) === materialsType)

/**
 * The material number serves as both id and code, and the unit names double as unit codes. Stock
 * rows later overwrite `id` with that of a stock record, since one material can lie in several
 * places.
 */
const item = ({ materialNo, modelName, modelSpec, ...others }: Material) => ({
  id: materialNo,
  itemCode: materialNo,
  itemName: modelName,
  itemSpec: modelSpec,
  ...others,
  unitCode: others.unitName,
  auxiliaryUnitCode: others.auxiliaryUnitName,
})

export const materialChoices: Trade = ({ stock }) => ({
  'basic/getItemCategoryTreeInfo': () =>
    categories.map(({ code, name, children }) => ({
      categorysCode: code,
      categoryName: name,
      children: children.map(below => ({ categorysCode: below.code, categoryName: below.name })),
    })),
  // An unknown code yields an empty list.
  getInventoryEnum: ({ code }: { code: string }) =>
    Object.entries(choices[code] ?? {}).map(([enCode, fullName]) => ({ enCode, fullName })),
  'inventoryTask/queryItemPropertyList': () => [
    { propertyCode: 'OWN', propertyName: '自有物资' },
    { propertyCode: 'CUSTOMER', propertyName: '客供物资' },
  ],
  /** Anything can be taken in; what can be taken out stands there with the place where it lies. */
  'inventoryTask/queryItemInfo': (question: Question) => {
    // The question doubles as the place to search, as it carries the place codes. `fits` needs the
    // full material, which is looked up by number because stock records are matched to the
    // catalogue that way.
    const lying = stock.at(question).filter(({ materialNo }) => fits(question, materialOf(materialNo)!))
    // Stock records with the same material, warehouse and shelf become one row. Two records of one
    // material on one shelf give a single row with the id and place of the first and a quantity
    // worked out from both; a record on another shelf gets its own row.
    const rows =
      question.type === 'OTHER_IN'
        ? materials.filter(material => fits(question, material)).map(item)
        : grouped(lying, ({ materialNo, warehouseCode, shelfCode }) => [materialNo, warehouseCode, shelfCode].join()).map(
            records => ({
              ...item(materialOf(records[0].materialNo)!),
              ...placeFields(records[0]),
              id: records[0].id,
              availableQuantityForItemAdd: stockFields(records).availableQuantity,
            }),
          )
    return pageOf(rows, question.paginationVO)
  },
})
