/*
 * Supplies the choices for selection fields: factories, workshops, item categories, storage places
 * and suppliers. The routes read no request data and change nothing, so every user gets the same
 * lists. Most of them only rename fields of the shared master data to the names that the client
 * expects.
 */
import type { Trade } from '../../factory'
import { workshops } from '../../production/machines'
import { categories } from '../../warehouse/materials'
import { factories } from '../../warehouse/places'
import { suppliers } from '../../warehouse/suppliers'
import { factoryList } from '../warehouse/places'

/**
 * Keeps the order of `workshops`. The list below reverses a copy, because reversing in place would
 * change this export as well.
 */
export const workshopList = workshops.map(({ workshopCode, workshopName }) => ({ workshopCode, workshopDesc: workshopName }))

/** The workshop of the user comes first. */
const factoryWorkshops = [
  ...[...workshopList].reverse().map(workshop => ({ ...workshop, facCode: 'F1' })),
  { workshopCode: 'C21', workshopDesc: '注塑车间', facCode: 'F2' },
]

/**
 * Calls itself for each level of categories. A category without children gets an empty list, so
 * clients can read `children` on every node.
 */
const node = ({ code, name, children }: { code: string; name: string; children?: { code: string; name: string }[] }): object => ({
  id: code,
  fullName: name,
  children: (children ?? []).map(below => node(below)),
})

/** Choices for the documents that lumbrisk's workshops exchange with the warehouse. */
export const workplaces: Trade = () => ({
  'ime/web/basic/getWorkshopFacList': () => ({ facList: factoryList }),
  'ime/web/basic/getCompatibleWorkshops': () => factoryWorkshops,
  'ime/web/basic/queryItemPropertyList': () => [{ propertyCode: 'LB01-IMDM-2' }, { propertyCode: 'LB01-IMDM-1' }],
  'ime/web/basic/getItemCategoryTreeInfo': () => categories.map(node),
  'ime/web/kzrMeWorkOrderOperateRecord/getStorageCategoryList': () =>
    factories.flatMap(({ code: facCode, below }) =>
      below.map(({ code, name }) => ({
        facCode,
        sgCode: code,
        sgName: name,
        sgType: name === '线边仓' ? 'templibrary' : name === '不良品仓' ? 'bad' : 'good',
      })),
    ),
  'ypem/web/external/getVendorSelect': () =>
    suppliers.map(({ supplyCode, supplyName }) => ({ value: supplyCode, label: supplyName })),
})
