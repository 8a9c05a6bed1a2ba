/*
 * Checks how chosen products become delivery lines, with one richly filled product and one that
 * lacks most values.
 */
import { expect, test } from 'vitest'
import { newLines } from './newLines'

test('a line gets names, price, package and warehouse of its product, and missing values are 0 or empty', () => {
  const [fullLine, plainLine] = newLines([
    {
      itemCode: 'A',
      itemName: '纸箱',
      aliasName: '外箱,Carton',
      bidPrice: '2.5000',
      packageSize: '0.000000',
      omPackageSize: 20,
      availableQuantity: 7,
      sgCode: 'CK01',
    },
    { itemCode: 'A', itemName: '纸箱', packageSize: 12, omPackageSize: 20 },
  ])
  // The package size '0.000000' counts as none although the text is not empty, so 20 is used. The
  // other product has 12, which wins over its 20.
  expect(fullLine).toMatchObject({
    omCustProductName: '外箱',
    omCustProductNameList: [{ value: '外箱' }, { label: 'Carton', value: 'Carton' }],
    omUnitprice: 2.5,
    omTaxUnitPrice: 2.5,
    omPackageSize: 20,
    stockNum: 7,
    omDeliverstock: 'CK01',
    omDeliverquantity: 0,
  })
  const emptyFields = { omCustProductName: '', omCustProductNameList: [], omUnitprice: 0, stockNum: 0 }
  expect(plainLine).toMatchObject({ ...emptyFields, omPackageSize: 12 })
  // Both products have the item code 'A', so the row id must not be derived from it.
  expect(plainLine.row_id).not.toBe(fullLine.row_id)
})
