/** Some services send their codes and switches as numbers. `names`: those that are one; else all. */
export function asTexts<Entry extends object>(entry: Entry, names = Object.keys(entry) as (keyof Entry & string)[]): Entry {
  const texts = names.flatMap(name => (typeof entry[name] === 'number' ? [[name, String(entry[name])]] : []))
  return { ...entry, ...(Object.fromEntries(texts) as Partial<Entry>) }
}
