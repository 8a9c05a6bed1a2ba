/** Process steps of a product, in order. */
export const processes = ['下料', '粗车外圆', '精车外圆', '热处理', '磨削', '检验包装'].map((processName, at) => ({
  processCode: `P${(at + 1) * 10}`,
  processName,
}))

const on = (...names: string[]) => Object.fromEntries(names.map(name => [name, '1']))
const feeding = (...words: ('record' | 'process' | 'bom')[]) => on(...words.map(word => `${word}InputMaterial`))
const stockIn = (...words: ('material' | 'process' | 'workOrder')[]) => on(...words.map(word => `${word}StockIn`))

/** Settings of each process. Together they cover every way of feeding, counting and reporting. */
const systems: Record<string, object> = {
  P10: { ...feeding('record', 'process', 'bom'), ...stockIn('material', 'process', 'workOrder'), noFeeding: '0' },
  P20: { ...feeding('process'), ...stockIn('process', 'workOrder'), ...on('isCheck', 'selectDevice'), noFeeding: '0' },
  P30: { ...feeding('process', 'bom'), ...stockIn('process'), ...on('confirmFeeding', 'repMode'), repPallets: '2' },
  P40: { ...feeding('bom'), ...stockIn('material', 'workOrder'), ...on('repPallets', 'selectDevice'), repMode: '2' },
  P50: { ...stockIn('material'), ...on('noFeeding', 'repPallets', 'hasReportModule') },
  P60: { ...feeding('record'), ...stockIn('workOrder'), ...on('feedReportControl', 'operatingMode'), reportCoefficient: '3' },
}
export const systemOf = (processCode: string) => ({
  repMode: '0',
  repPallets: '0',
  ...on('trialWorkOrderStockIn', 'trialProcessStockIn'),
  ...systems[processCode],
})

/** The first two processes, cutting and rough turning, must not be fed more than planned. */
export const settingOf = (processCode: string) => ({
  overPlan: processCode < 'P30' ? '0' : '1',
  batchNoSourceType: { P10: '0', P20: '1' }[processCode] ?? '2',
})
