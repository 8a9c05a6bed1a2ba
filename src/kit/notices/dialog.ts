import { shallowRef } from 'vue'
import { toast } from './toast'

interface Question {
  title: string
  text: string
  /** Labels of the buttons that agree and refuse. */
  action: string
  refusal: string
  answer: (agreed: boolean) => void
}

export const openQuestion = shallowRef<Question>()

/** Closes the question when the user has turned to something else. That counts as "取消". */
export const withdrawQuestion = () => openQuestion.value?.answer(false)

/**
 * Asks the user a question with two buttons, and returns whether they agree. The back key counts as a refusal, and so does a
 * further question, which replaces the first. An earlier message is removed, since it would cover the question.
 */
export function askUser(text: string, title = '提示', action = '确定', refusal = '取消'): Promise<boolean> {
  withdrawQuestion()
  toast('')
  return new Promise(resolve => {
    openQuestion.value = {
      title,
      text,
      action,
      refusal,
      answer: agreed => {
        openQuestion.value = undefined
        resolve(agreed)
      },
    }
  })
}
