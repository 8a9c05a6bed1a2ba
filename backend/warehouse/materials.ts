export interface Material {
  materialNo: string
  modelName: string
  modelSpec: string
  category: string
  unitName: string
  /** Decimal places of a quantity. */
  unitMeasure: number
  auxiliaryUnitName: string
  auxiliaryUnitMeasure: number
  /** Number of auxiliary units in one main unit. */
  coefficient: number
  fixedUnit: '0' | '1'
  /** Each piece has a serial number. */
  hasSerials?: true
}

export const categories = [
  {
    code: 'RAW',
    name: '原材料',
    children: [
      { code: 'RAW-METAL', name: '金属材料' },
      { code: 'RAW-PLASTIC', name: '塑料粒子' },
    ],
  },
  { code: 'PART', name: '零部件', children: [] },
  { code: 'GOODS', name: '成品', children: [] },
]

const kilograms = { unitName: '千克', unitMeasure: 2, auxiliaryUnitName: '件', auxiliaryUnitMeasure: 0 }
const pieces = { unitName: '件', unitMeasure: 0, auxiliaryUnitName: '箱', auxiliaryUnitMeasure: 2 }

export const materials: Material[] = [
  ['M-1001', '冷轧钢板', '1.5×1250×2500', 'RAW-METAL', { ...kilograms, coefficient: 0.05, fixedUnit: '1' }],
  ['M-1002', '铝合金型材', '6063-T5 40×40', 'RAW-METAL', { ...kilograms, coefficient: 0.5, fixedUnit: '0' }],
  ['M-1003', 'ABS 塑料粒子', '757K 本色', 'RAW-PLASTIC', { ...kilograms, coefficient: 0.04, fixedUnit: '0' }],
  ['M-1004', '尼龙 PA66', 'A3EG6 黑色', 'RAW-PLASTIC', { ...kilograms, coefficient: 0.04, fixedUnit: '0' }],
  ['M-2001', '六角法兰面螺栓', 'M8×30 8.8级', 'PART', { ...pieces, coefficient: 0.01, fixedUnit: '0' }],
  ['M-2002', '深沟球轴承', '6204-2RS', 'PART', { ...pieces, coefficient: 0.02, fixedUnit: '0' }],
  ['M-2003', '伺服电机', '750W 带抱闸', 'PART', { ...pieces, coefficient: 1, fixedUnit: '1', hasSerials: true }],
  ['M-2004', '控制面板总成（带触摸屏及急停按钮）', 'KP-700 中文版', 'PART', { ...pieces, coefficient: 0.25, fixedUnit: '0' }],
  ['M-3001', '变频控制柜', 'VFD-15kW', 'GOODS', { ...pieces, coefficient: 1, fixedUnit: '1', hasSerials: true }],
  ['M-3002', '输送线支架', 'L=2400', 'GOODS', { ...pieces, coefficient: 0.1, fixedUnit: '0' }],
].map(([materialNo, modelName, modelSpec, category, units]) => ({
  materialNo,
  modelName,
  modelSpec,
  category,
  ...(units as object),
})) as Material[]

/** A product that is only made to order. It is not in the lists of materials to choose from. */
const madeToOrderMaterial = (materialNo: string, modelName: string, modelSpec: string): Material => ({
  materialNo,
  modelName,
  modelSpec,
  category: 'GOODS',
  unitName: '件',
  unitMeasure: 0,
  auxiliaryUnitName: '',
  auxiliaryUnitMeasure: 0,
  coefficient: 0,
  fixedUnit: '1',
})
const rollers = Array.from({ length: 24 }, (_, at) => {
  const length = 300 + at * 50
  return madeToOrderMaterial(`M-4${String(at + 1).padStart(3, '0')}`, `输送辊筒 ${length}`, `Φ50×${length} 镀锌`)
})
export const madeToOrder = [...rollers, madeToOrderMaterial('M-5001', '组合烟花', '36/2 25发')]

const allMaterials = [...materials, ...madeToOrder]
export const materialOf = (materialNo: string) => allMaterials.find(entry => entry.materialNo === materialNo)

/** Units of a material, with the field names of the newer warehouse service. */
export function unitFields(materialNo: string) {
  const { unitName, unitMeasure, auxiliaryUnitName, auxiliaryUnitMeasure, coefficient, fixedUnit } = materialOf(materialNo)!
  return {
    unitName,
    unitMeasure,
    auxiliaryUnitCode: auxiliaryUnitName,
    auxiliaryUnitName,
    auxiliaryUnitMeasure,
    coefficient,
    fixedUnit,
  }
}

/** Units of a material, with the field names of the production service. */
export const itemUnits = ({ unitName, unitMeasure, auxiliaryUnitName, auxiliaryUnitMeasure, coefficient }: Material) => ({
  unitCode: unitName,
  unitName,
  meteringUnitMeasure: unitMeasure,
  auxiliaryCode: auxiliaryUnitName,
  auxiliaryName: auxiliaryUnitName,
  unitMeasure: auxiliaryUnitMeasure,
  coefficient,
})

/** Name of a category at any level. */
export const categoryName = (code: string) =>
  categories.flatMap(entry => [entry, ...entry.children]).find(entry => entry.code === code)?.name ?? ''
/** Code of a category by its name. An unknown name is returned as it is, and matches no category. */
export const categoryCode = (name: string) =>
  categories.flatMap(entry => [entry, ...entry.children]).find(entry => entry.name === name)?.code ?? name

/** Categories as a tree to choose from. */
export const categoryTree = () =>
  categories.map(({ code, name, children }) => ({
    categorysCode: code,
    categoryName: name,
    children: children.map(child => ({ categorysCode: child.code, categoryName: child.name })),
  }))
