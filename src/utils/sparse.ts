/** Fields as services give them: any may be missing or null. */
export type Sparse<Fields> = { [Name in keyof Fields]?: Fields[Name] | null }

/** Those of them that have something in them, to be laid over the ones a form begins with. */
export const filledIn = <Fields extends object>(record: Fields) =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value != null)) as {
    [Name in keyof Fields]?: NonNullable<Fields[Name]>
  }
