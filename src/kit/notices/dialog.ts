import { shallowRef } from 'vue'
import { toast } from './toast'

interface Question {
  title: string
  text: string
  /** What the button says that agrees. */
  action: string
  answer: (agreed: boolean) => void
}

export const openQuestion = shallowRef<Question>()

/** Whoever has turned to something else is not asked any more. It counts as "取消". */
export const withdrawQuestion = () => openQuestion.value?.answer(false)

/**
 * Asks with "取消" and what `action` says. The back key counts as "取消", and so does a question that another one pushes aside.
 * What was told before would lie on the question.
 */
export function askUser(text: string, title = '提示', action = '确定'): Promise<boolean> {
  withdrawQuestion()
  toast('')
  return new Promise(resolve => {
    openQuestion.value = {
      title,
      text,
      action,
      answer: agreed => {
        openQuestion.value = undefined
        resolve(agreed)
      },
    }
  })
}
