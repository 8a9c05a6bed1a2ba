/*
 * Supplies the option lists for reporting an issue, where the lower lists depend on the code
 * chosen above them. A code without a match gives an empty list, and `nameIn` turns a chosen code
 * back into its name, or into an empty text if the list lacks it.
 */
import { prodLines, workshops } from '../production/machines'
import { factories } from '../warehouse/places'

interface Choice {
  code: string
  name: string
}

const details: Record<string, string[]> = {
  设备异常: ['停机', '异响'],
  物料异常: ['缺料', '来料不良'],
  质量异常: ['尺寸超差'],
}
/**
 * The order of the keys in `details` sets the codes: 设备异常 gets "1" and 质量异常 gets "3".
 */
export const categories: Choice[] = Object.keys(details).map((name, at) => ({ code: String(at + 1), name }))

/** Choices that depend on another one, by the code of that choice. */
export const choicesBelow = {
  details: (category?: string): Choice[] => {
    const { name = '' } = categories.find(({ code }) => code === category) ?? {}
    // Category "2" gives "200" for 缺料 and "201" for 来料不良. The requests in firstIssues.ts rely on
    // these codes.
    return (details[name] ?? []).map((detail, at) => ({ code: String(Number(category) * 100 + at), name: detail }))
  },
  storehouses: (factory?: string): Choice[] => factories.find(({ code }) => code === factory)?.below ?? [],
  workshops: (factory?: string): Choice[] =>
    factory === 'F1' ? workshops.map(({ workshopCode, workshopName }) => ({ code: workshopCode, name: workshopName })) : [],
  lines: (workshop?: string): Choice[] =>
    prodLines.filter(line => line.workshopCode === workshop).map(({ plCode, plDesc }) => ({ code: plCode, name: plDesc })),
  stations: (line?: string): Choice[] =>
    line ? ['上料工位', '检测工位'].map((name, at) => ({ code: `${line}-${at + 1}`, name })) : [],
}

export const nameIn = (choices: Choice[], selectedCode?: string) => choices.find(({ code }) => code === selectedCode)?.name ?? ''
