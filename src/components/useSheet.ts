import { reactive, ref, shallowRef } from 'vue'

/** A panel that opens for something: `show` is its model, `subject` what it is about. */
export function useSheet<Subject>() {
  const show = ref(false)
  const subject = shallowRef<Subject>()
  return reactive({
    show,
    subject,
    open(about: Subject) {
      subject.value = about
      show.value = true
    },
  })
}
