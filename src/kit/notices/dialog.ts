import { shallowRef } from 'vue'
import { toast } from './toast'

interface Question {
  title: string
  text: string
  /** What the button says that agrees, and the one that does not. */
  action: string
  refusal: string
  answer: (agreed: boolean) => void
}

export const openQuestion = shallowRef<Question>()

/** Whoever has turned to something else is not asked any more. It counts as "取消". */
export const withdrawQuestion = () => openQuestion.value?.answer(false)

/**
 * Asks with what `action` and `refusal` say. The back key counts as the refusal, and so does a question that another one pushes aside.
 * What was told before would lie on the question.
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
