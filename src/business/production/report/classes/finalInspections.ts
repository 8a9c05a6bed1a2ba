import type { ClassReportEdition } from './edition'
import type { ClassLine } from './lines'
import type { ClassReport } from './report'
import { classService } from './service'

/** Says of each line whether its product has to pass a final inspection. Only what the last step of the work makes has to. */
export async function finalInspections({ lines, head }: ClassReport, { asks }: ClassReportEdition) {
  if (!asks.includes('finalInspection') || (head.workStep?.workStepType ?? '3') !== '3') return () => 0
  const flags = await Promise.all(
    [...new Set(lines.map(({ productCode }) => productCode))].map(
      async code => [code, (await classService.getCheckFlag([code])).data?.[0]?.checkFlag ?? ''] as const,
    ),
  )
  const known = new Map(flags)
  return ({ productCode }: ClassLine) => known.get(productCode)!
}
