import { shallowRef } from 'vue'

interface Question {
  title: string
  text: string
  answer: (agreed: boolean) => void
}

export const openQuestion = shallowRef<Question>()

/** Asks with "确定" and "取消"; the back key counts as "取消", and so does a question that another one pushes aside. */
export function askUser(text: string, title = '提示'): Promise<boolean> {
  openQuestion.value?.answer(false)
  return new Promise(resolve => {
    openQuestion.value = {
      title,
      text,
      answer: agreed => {
        openQuestion.value = undefined
        resolve(agreed)
      },
    }
  })
}
