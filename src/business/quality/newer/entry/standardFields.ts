import type { Fields } from '@/components/cards/fields'
import type { ItemStandard } from '../records'

/** Rows with the inspection standard of an item. */
export const standardFields: Fields<ItemStandard> = [
  ['检验类型：', 'inspTypeLabel'],
  ['检验性质：', 'inspNatureLabel'],
  ['抽样方案：', 'schemeName'],
  ['判退法则：', 'ruleName'],
  ['规格上限：', 'spcUsl'],
  ['规格下限：', 'spcLsl'],
  ['规格中心：', 'spcSl'],
  ['检验单位：', 'unitName'],
  ['技术要求：', 'techniqueRequired'],
  ['检验工具：', 'inspTool'],
]
