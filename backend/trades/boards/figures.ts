import { refuse } from '../../answers'

/** Figures for a question: the same ones each time it is asked, others for another period. */
export function figuresOf(question: object) {
  const seed = JSON.stringify(question)
  return function figure(name: string, most: number, places = 0) {
    let mixed = 7
    for (const letter of seed + name) mixed = (mixed * 31 + letter.charCodeAt(0)) % 1_000_003
    const unit = 10 ** places
    return Math.round(((mixed % 9973) / 9973) * most * unit) / unit
  }
}

/** Old years show what a board does when a service fails (2021), or gives only the first half of its fields (2022). */
export function answerOf<Figures extends object>(year: unknown, figures: Figures): Figures | ReturnType<typeof refuse> {
  if (String(year) === '2021') return refuse(500, '该年度数据尚未统计')
  const fields = Object.entries(figures)
  if (String(year) !== '2022' || Array.isArray(figures)) return figures
  return Object.fromEntries(fields.slice(0, Math.ceil(fields.length / 2))) as Figures
}
