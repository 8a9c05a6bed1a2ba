/*
 * Answers the requests that fill the choices of inspection forms, mostly by filtering lists and
 * renaming fields to those the forms expect. Some lists are imported and shared, others are passed
 * in as `LookupSources`. `materialPage` does the material search for the handler here and for
 * `olderMaterialPage`, which first turns a keyword and a field index into a normal query.
 */
import type { Handler } from '../../factory'
import type { Person } from '../../people'
import { prodLines, workshops, type Machine } from '../../production/machines'
import type { Inspections } from '../../quality'
import { checkTypes, type Defects } from '../../quality/items'
import { pageOf } from '../../records'
import { materials } from '../../warehouse/materials'
import { factories } from '../../warehouse/places'
import { suppliers } from '../../warehouse/suppliers'
import { statusNames } from './views'

interface LookupSources {
  people: Person[]
  /**
   * Queried by scenario on each request and then narrowed by check type. The tree of defects
   * leaves out check types for which no defect remains.
   */
  defects: Defects
  /**
   * `businessScenario` is a number in a scheme but text in a request, so it is converted before
   * the strict comparison.
   */
  schemes: Inspections['schemes']
  machines: Machine[]
}

type MaterialQuery = Partial<Record<'itemName' | 'itemCode' | 'itemSpec' | 'currentPage' | 'pageSize', string>>

/**
 * All three filters must match. Each defaults to an empty string, which is contained in every
 * string, so an omitted filter excludes nothing.
 */
function materialPage({ itemName = '', itemCode = '', itemSpec = '', currentPage, pageSize }: MaterialQuery) {
  const matchingMaterials = materials.filter(
    ({ materialNo, modelName, modelSpec }) =>
      modelName.includes(itemName) && materialNo.includes(itemCode) && modelSpec.includes(itemSpec),
  )
  const { list, total } = pageOf(matchingMaterials, { pageNo: currentPage, pageSize })
  // Renames the fields for the forms. `primaryCode` has the same form as `materialId` in the older
  // inspections: material number `A1` gives `material-A1`.
  const items = list.map(({ materialNo, modelName, modelSpec }) => ({
    itemCode: materialNo,
    itemName: modelName,
    itemSpec: modelSpec,
    itemDesc: `${modelName} ${modelSpec}`,
    primaryCode: `material-${materialNo}`,
  }))
  return { list: items, pagination: { total } }
}

/** Materials for the older inspections. `dataType` is the index of the field that `keyWord` is searched in. */
export const olderMaterialPage = ({ keyWord, dataType, ...query }: MaterialQuery & { keyWord?: string; dataType?: string }) => {
  // A missing or non-numeric `dataType` becomes NaN and falls back to 0, the name. For example,
  // '2' selects `itemSpec`.
  const field = (['itemName', 'itemCode', 'itemSpec'] as const)[Number(dataType) || 0]
  // An empty keyword spreads nothing, so the other filters stay as sent. A given keyword comes
  // last and therefore replaces a filter on the same field.
  return materialPage({ ...query, ...(keyWord && { [field]: keyWord }) })
}

/** Choices for the forms of inspections. */
export const lookups = ({ people, defects, schemes, machines }: LookupSources): Record<string, Handler> => ({
  'dict/listByHeadDictCode': ({ dictCode }: { dictCode: string }) =>
    dictCode === 'taskStatus'
      ? Object.entries(statusNames).map(([code, dictName]) => ({ dictCode: code, dictName }))
      : checkTypes.map(({ dictCode: code, dictName }) => ({ dictCode: code, dictName })),
  'processScheme/allList': ({ businessScenario }: { businessScenario: string }) =>
    schemes.filter(scheme => scheme.businessScenario === Number(businessScenario)),
  'qualityDefect/allList': ({ businessScenario, checkoutType }: { businessScenario: string; checkoutType: string }) =>
    defects.of(businessScenario).filter(defect => defect.checkoutType === checkoutType),
  'qualityDefect/allTreeList': ({ businessScenario, defectName = '' }: { businessScenario: string; defectName?: string }) =>
    checkTypes
      .map(({ dictCode, dictName }) => ({
        checkoutType: dictCode,
        checkoutTypeStr: dictName,
        defectList: defects
          .of(businessScenario)
          .filter(defect => defect.checkoutType === dictCode && defect.defectName.includes(defectName)),
      }))
      .filter(({ defectList }) => defectList.length),

  'external/getUsersInfoList': () => people.map(({ id, account, realName }) => ({ id, account, realName })),
  'external/getStorehouseInfoList': () =>
    factories.flatMap(({ below }) => below.map(({ code, name }) => ({ sgId: code, sgCode: code, sgName: name }))),
  'external/getSupplierList': () =>
    suppliers.map(({ supplyCode, supplyName }) => ({ supplierCode: supplyCode, supplierName: supplyName })),
  'external/getWorkshopInfoList': () => workshops,
  'external/getProdLineList': ({ workshopCode }: { workshopCode?: string }) =>
    prodLines.filter(line => !workshopCode || line.workshopCode === workshopCode),
  'external/queryEquipmentNoPage': ({ processCode }: { processCode: string }) => ({
    list: machines.filter(machine => machine.processCode === processCode),
  }),
  'external/getItemInfoList': materialPage,
})
