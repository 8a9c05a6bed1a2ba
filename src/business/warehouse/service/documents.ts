/** What a list shows of every document of the warehouse. */
export interface DocumentState {
  /** "todo" and "partial" can still be worked on. */
  status?: string
  materialProperties?: string
  // unconfirmed
  billDate?: string
}
