/** Entry of a `ChoiceTab`, with the texts of its card. */
export interface ChoiceRow<Choice> {
  title: string
  caption: string
  fields: [label: string, value: unknown][]
  tag?: string
  choice: Choice
}

export interface ChoicePage {
  keyWord: string
  categorysCode: string
  pageNo: number
  pageSize: number
}

/** Tab with a list of entries to pick from. */
export interface ChoiceTab<Choice> {
  title: string
  /** Placeholder of the search field. */
  hint?: string
  /** Whether the list can be filtered by material category. */
  byCategory?: true
  load(page: ChoicePage): Promise<{ list?: ChoiceRow<Choice>[]; total?: number }>
}
