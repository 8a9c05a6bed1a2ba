import { isAlike } from '@/kit/typed'

/**
 * Whether figures of a line that depend on one another, such as a quantity and what it costs, are partly the user's and partly
 * those that came anew. Then neither has seen what they come to. `known`: as he saw the line, and as it came.
 */
export const isMixed = <Line>(line: Line, known: Line[], figures: (line: Line) => unknown[]) =>
  !known.some(other => isAlike(figures(line), figures(other)))
