import { refuse } from '../../answers'
import { materialOf } from '../../warehouse/materials'
import { sumOf } from '../../warehouse/quantities'
import type { Stock } from '../../warehouse/stock'

/** Returns a function that generates figures for a query. Equal queries get equal figures. */
export function figuresOf(query: object) {
  const seed = JSON.stringify(query)
  return function figure(name: string, most: number, places = 0) {
    let hash = 7
    for (const letter of seed + name) hash = (hash * 31 + letter.charCodeAt(0)) % 1_000_003
    const unit = 10 ** places
    return Math.round(((hash % 9973) / 9973) * most * unit) / unit
  }
}

/**
 * Reply for a year. Two old years show how a board handles faults: 2021 fails, and 2022 contains only the first half of the
 * fields.
 */
export function answerOf<Figures extends object>(year: unknown, figures: Figures): Figures | ReturnType<typeof refuse> {
  if (String(year) === '2021') return refuse(500, '该年度数据尚未统计')
  const fields = Object.entries(figures)
  if (String(year) !== '2022' || Array.isArray(figures)) return figures
  return Object.fromEntries(fields.slice(0, Math.ceil(fields.length / 2))) as Figures
}

/** Quantity that is in stock now, of all materials or of one category. It does not depend on a period. */
export const stockedQuantity = ({ records }: Stock, kind = '') =>
  sumOf(
    records.filter(({ materialNo }) => materialOf(materialNo)!.category.startsWith(kind)),
    ({ quantity }) => quantity,
  )

export const customers = ['华东精工机械有限公司', '长江重型装备', '远景新能源科技', '宁海船舶配套厂']
export const suppliers = ['南方特钢集团', '恒通标准件', '博远电子元器件有限公司']

export interface Month {
  year: string
  month: string
}

/** The last `count` months up to the given one, oldest first. */
export function monthsTo({ year, month }: Month, count = 6): Month[] {
  const last = Number(year) * 12 + Number(month)
  return Array.from({ length: count }, (_, at) => last - count + at).map(at => ({
    year: String(Math.floor(at / 12)),
    month: String((at % 12) + 1),
  }))
}
