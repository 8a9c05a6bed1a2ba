/**
 * Converts the numbers in the fields `names` to strings, by default in all fields. Some services send codes and switches as
 * numbers.
 */
export function numbersToStrings<Entry extends object>(
  entry: Entry,
  names = Object.keys(entry) as (keyof Entry & string)[],
): Entry {
  const texts = names.flatMap(name => (typeof entry[name] === 'number' ? [[name, String(entry[name])]] : []))
  return { ...entry, ...(Object.fromEntries(texts) as Partial<Entry>) }
}
