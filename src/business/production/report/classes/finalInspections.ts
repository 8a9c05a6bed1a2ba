import type { ClassReportEdition } from './edition'
import type { ClassLine } from './lines'
import type { ClassReport } from './report'
import { classService } from './service'

/** Loads whether the product of each line needs a final inspection. Only products of the last work step can need one. */
export async function finalInspections({ lines, head }: ClassReport, { inputs }: ClassReportEdition) {
  if (!inputs.includes('finalInspection') || (head.workStep?.workStepType ?? '3') !== '3') return () => 0
  const flags = await Promise.all(
    [...new Set(lines.map(({ productCode }) => productCode))].map(
      async code => [code, (await classService.getCheckFlag([code])).data?.[0]?.checkFlag ?? ''] as const,
    ),
  )
  const flagsByProduct = new Map(flags)
  return ({ productCode }: ClassLine) => flagsByProduct.get(productCode)!
}
