import { ref } from 'vue'
import { readDay } from './spans'

/** Current day. A page may stay open overnight, so it calls `lookForNewDay` when it is shown and when it is pulled down. */
export const today = ref(readDay())
export const lookForNewDay = () => (today.value = readDay())
