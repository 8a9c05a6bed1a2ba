/** Results of an inspection by their code. */
export const results: Record<string, { text: string; isBad: boolean }> = {
  qualified: { text: '合格', isBad: false },
  unqualified: { text: '不合格', isBad: true },
}
export const resultOptions = Object.entries(results).map(([value, { text }]) => ({ value, label: text }))
