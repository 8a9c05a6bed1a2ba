import { isAlike } from '@/kit/mergeForm'

/**
 * Whether dependent values of a line, such as quantity and amount, mix input of the user with newly loaded values and have to be
 * recalculated. `versions`: the line as shown before, and as loaded.
 */
export const isMixed = <Line>(line: Line, versions: Line[], figures: (line: Line) => unknown[]) =>
  !versions.some(version => isAlike(figures(line), figures(version)))
