import { reactive, ref, shallowRef } from 'vue'

/** State of a panel that opens for a subject, such as a row. `show`: model of the panel. */
export function useSheet<Subject>() {
  const show = ref(false)
  const subject = shallowRef<Subject>()
  return reactive({
    show,
    subject,
    open(newSubject: Subject) {
      subject.value = newSubject
      show.value = true
    },
  })
}
