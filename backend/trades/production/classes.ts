/*
 * Serves the fixed choices of the report form: quality classes, batch properties, shifts and
 * device modes, plus places read from `stock`. The property list and the check flag both ask
 * `isDescribed`, so a material with properties also has its flag set. For places, the factory code
 * is taken from the second character of the warehouse code, so W102 belongs to F1.
 */
import type { Trade } from '../../factory'
import { placeLists } from '../warehouse/places'

/**
 * `basicTypeCode` groups the finer classes: 31, a scratch, falls under 3, defective, while the
 * basic classes point to themselves. Only the good class names a warehouse.
 */
const classes = [
  { sort: 1, typeCode: '1', typeDesc: '良品', basicTypeCode: '1', basicTypeDesc: '良品', sgCode: 'W102', sgName: '成品仓' },
  { sort: 2, typeCode: '3', typeDesc: '不良', basicTypeCode: '3', basicTypeDesc: '不良' },
  { sort: 3, typeCode: '31', typeDesc: '划伤', basicTypeCode: '3', basicTypeDesc: '不良' },
  { sort: 4, typeCode: '5', typeDesc: '样品', basicTypeCode: '5', basicTypeDesc: '样品' },
]

/** Batch properties of control panels and cabinets. */
const properties = [
  {
    projectName: '颜色',
    projectValue: '',
    emptyMark: 0,
    enumMark: 1,
    projectType: 1,
    labels: [
      { label: '灰色', value: 'GY' },
      { label: '蓝色', value: 'BL' },
    ],
  },
  { projectName: '硬度', projectValue: '', emptyMark: 1, enumMark: 0, projectType: 2, labels: [] },
]
/**
 * Materials listed here get the properties above and a `checkFlag` of 1; others get an empty list
 * and 0.
 */
const isDescribed = (materialNo: string) => ['M-2004', 'M-3001'].includes(materialNo)

export const shifts = ['早班', '中班', '晚班'].map(shiftName => ({ shiftName }))

/** Quality classes of a report, and the other choices of its form. */
export const reportClasses: Trade = ({ stock }) => ({
  'me/kzrMeWorkOrderOperateRecord/queryProcessWarehouse': () => classes,
  'me/kzrMeWorkOrderProduction/getBatchPropertyList': ([materialNo]: string[]) =>
    isDescribed(materialNo) ? [{ projectJson: properties }] : [],
  'me/kzrMeWorkOrderProduction/getCheckFlag': ([materialNo]: string[]) => [{ checkFlag: isDescribed(materialNo) ? 1 : 0 }],
  'me/kzrMeWorkOrderProduction/queryShiftList': () => shifts,
  'me/kzrMeWorkOrderProduction/getDeviceModeList': () => [
    { enCode: 'AUTO', fullName: '自动' },
    { enCode: 'MANUAL', fullName: '手动' },
  ],
  'me/kzrMeWorkOrderProduction/getFacStorModelList': ({ sgCode, subCode }: { sgCode: string; subCode?: string }) =>
    placeLists({ facCode: `F${sgCode[1]}`, sgCode, subCode }, stock),
})
