import { readJson, type ApiResponse } from '@/api/request'
import type { Fields } from '@/components/cards/fields'
import type { Quantity } from '../../records'

interface ShortMaterial {
  itemName?: string
  itemCode?: string
  sgName?: string
  needQty?: Quantity
  /** Missing quantity. Its name depends on the edition. */
  lackQty?: Quantity
  shortageQty?: Quantity
}

/** Materials that are missing for a report, and how to show them. */
export interface Shortage {
  title: string
  hint: string
  materials: ShortMaterial[]
  nameOf: (material: ShortMaterial) => string
  fields: Fields<ShortMaterial>
  /** Label of the button that closes the panel. */
  action: string
}

const backflushTitle = '该生产任务倒冲物料不足'

/** Missing materials in an answer of vantrel, which puts the list into the message. */
export function shortageInText({ msg }: ApiResponse): Shortage | undefined {
  const shortage = readJson<{ pickProperty?: string; list?: ShortMaterial[] | null }>(msg)
  return (
    shortage && {
      title: shortage.pickProperty === 'AD' ? '该生产任务领料数量不足' : backflushTitle,
      hint: '缺料物料如下:',
      materials: shortage.list ?? [],
      nameOf: ({ itemName = '' }) => itemName,
      fields: [
        ['物料编码', 'itemCode'],
        ['缺料数量', 'lackQty'],
        ['仓库', 'sgName'],
      ],
      action: '确定',
    }
  )
}

/** Missing materials in an answer of lumbrisk, which has them in `extra`. */
export function shortageInExtra({ extra }: ApiResponse): Shortage | undefined {
  const { list } = (extra ?? {}) as { list?: ShortMaterial[] | null }
  if (!list?.length) return undefined
  return {
    title: backflushTitle,
    hint: '缺失物料如下:',
    materials: list,
    nameOf: ({ itemName, itemCode }) => [itemName, itemCode].filter(Boolean).join(' · '),
    fields: [
      ['需求数量：', 'needQty'],
      ['缺料数量：', 'shortageQty'],
    ],
    action: '知道了',
  }
}
