import { shallowRef } from 'vue'

export interface Option {
  label: string
  value: string
  /** What a record takes over, where the label says more than the name. */
  name?: string
}

interface Choice {
  title: string
  options: Option[]
  chosen?: string
  answer: (option?: Option) => void
}

export const openChoice = shallowRef<Choice>()

/** Lets the user pick one entry of a list. "确定" without a move takes the chosen one, closing takes none. */
export function pickOne(title: string, options: Option[], chosen?: string): Promise<Option | undefined> {
  openChoice.value?.answer()
  return new Promise(resolve => {
    openChoice.value = {
      title,
      options,
      chosen,
      answer: option => {
        openChoice.value = undefined
        resolve(option)
      },
    }
  })
}
