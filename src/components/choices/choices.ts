/** An entry that can be chosen, as its card shows it. */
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

/** One of the lists to choose from. */
export interface ChoiceTab<Choice> {
  title: string
  /** What can be searched for. */
  hint?: string
  /** Whether its materials can be narrowed down to a category. */
  byCategory?: true
  load(page: ChoicePage): Promise<{ list?: ChoiceRow<Choice>[]; total?: number }>
}
