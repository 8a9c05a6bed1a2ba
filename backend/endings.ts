const segmentsOf = (path: string) => path.split('/').filter(Boolean)
const nameOf = (segment: string) => /^\{(\w+)\}$/.exec(segment)?.[1]

/** Values of the "{name}" segments of an ending. Undefined if the path does not end with it. */
export function fieldsOfEnding(path: string, ending: string): Record<string, string> | undefined {
  const endingSegments = segmentsOf(ending)
  const pathSegments = segmentsOf(path)
  const start = pathSegments.length - endingSegments.length
  if (start < 0 || !endingSegments.every((segment, index) => nameOf(segment) || segment === pathSegments[start + index]))
    return undefined
  const fields: Record<string, string> = {}
  endingSegments.forEach((segment, index) => {
    const name = nameOf(segment)
    if (name) fields[name] = decodeURIComponent(pathSegments[start + index])
  })
  return fields
}

/** Longer endings weigh more; of equal length, those with fewer "{name}" segments do. */
const weight = (ending: string) => segmentsOf(ending).reduce((sum, segment) => sum + (nameOf(segment) ? 1000 : 1001), 0)

/** Value of the longest ending that matches a path, with the values of its "{name}" segments. */
export function findByEnding<Value>(
  table: Map<string, Value>,
  path: string,
): { value: Value; fields: Record<string, string> } | undefined {
  const matches = [...table]
    .filter(([ending]) => fieldsOfEnding(path, ending))
    .sort(([one], [other]) => weight(other) - weight(one))
  return matches.length ? { value: matches[0][1], fields: fieldsOfEnding(path, matches[0][0])! } : undefined
}
