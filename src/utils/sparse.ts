/** Fields as services give them: any may be missing or null. */
export type Sparse<Fields> = { [Name in keyof Fields]?: Fields[Name] | null }

/** The fields of a record that have a value, to be merged over the defaults of a form. */
export const definedFields = <Fields extends object>(record: Fields) =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value != null)) as {
    [Name in keyof Fields]?: NonNullable<Fields[Name]>
  }
