const base = { repMode: '0', repPallets: '0', noFeeding: '0', overReport: '1', overProduction: '1', isExemption: '' }

/** Process settings of vantrel and lumbrisk. Together they cover every way of counting. */
const switches: Record<string, object> = {
  P10: {},
  P20: { repPallets: '1', overProduction: '0' },
  P30: { repMode: '1', repPallets: '2' },
  P40: { repMode: '2', repPallets: '1', isExemption: '1' },
  P50: { repMode: '1', noFeeding: '1' },
  P60: { repPallets: '2', overReport: '0', isAutoIn: '2' },
}
export const switchesOf = (processCode: string) => ({
  ...base,
  processStockIn: '1',
  processInputMaterial: '1',
  ...switches[processCode],
})
