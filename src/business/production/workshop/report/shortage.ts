import { readJson, type ApiResponse } from '@/api/request'
import type { Fields } from '@/components/cards/fields'
import type { Quantity } from '../../records'

interface ShortMaterial {
  itemName?: string
  itemCode?: string
  sgName?: string
  needQty?: Quantity
  /** How much is missing. */
  lackQty?: Quantity
  shortageQty?: Quantity
}

/** The materials that are missing for a report. */
export interface Shortage {
  title: string
  hint: string
  materials: ShortMaterial[]
  nameOf: (material: ShortMaterial) => string
  fields: Fields<ShortMaterial>
  /** With what the user closes it. */
  action: string
}

const usedUp = '该生产任务倒冲物料不足'

/** Vantrel writes the list into the message. */
export function shortageInText({ msg }: ApiResponse): Shortage | undefined {
  const told = readJson<{ pickProperty?: string; list?: ShortMaterial[] | null }>(msg)
  return (
    told && {
      title: told.pickProperty === 'AD' ? '该生产任务领料数量不足' : usedUp,
      hint: '缺料物料如下:',
      materials: told.list ?? [],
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

/** Lumbrisk sends it beside the answer. */
export function shortageInExtra({ extra }: ApiResponse): Shortage | undefined {
  const { list } = (extra ?? {}) as { list?: ShortMaterial[] | null }
  if (!list?.length) return undefined
  return {
    title: usedUp,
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
