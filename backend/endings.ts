const segmentsOf = (path: string) => path.split('/').filter(Boolean)
const nameOf = (segment: string) => /^\{(\w+)\}$/.exec(segment)?.[1]

/** The fields that "{name}" segments stand for when the path ends so, else nothing. */
export function fieldsOfEnding(path: string, ending: string): Record<string, string> | undefined {
  const wanted = segmentsOf(ending)
  const given = segmentsOf(path)
  const start = given.length - wanted.length
  if (start < 0 || !wanted.every((segment, index) => nameOf(segment) || segment === given[start + index])) return undefined
  const fields: Record<string, string> = {}
  wanted.forEach((segment, index) => {
    const name = nameOf(segment)
    if (name) fields[name] = decodeURIComponent(given[start + index])
  })
  return fields
}

/** Of two endings of equal length, the one with fewer open segments says more. */
const weight = (ending: string) => segmentsOf(ending).reduce((sum, segment) => sum + (nameOf(segment) ? 1000 : 1001), 0)

/** What stands under the longest ending of a path. */
export function findByEnding<Value>(
  table: Map<string, Value>,
  path: string,
): { value: Value; fields: Record<string, string> } | undefined {
  const fitting = [...table]
    .filter(([ending]) => fieldsOfEnding(path, ending))
    .sort(([one], [other]) => weight(other) - weight(one))
  return fitting.length ? { value: fitting[0][1], fields: fieldsOfEnding(path, fitting[0][0])! } : undefined
}
