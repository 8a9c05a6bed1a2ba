import { ref } from 'vue'
import { readDay } from './spans'

/** Current day. A page may stay open overnight, so it calls `updateToday` when it is shown and when it is pulled down. */
export const today = ref(readDay())
export const updateToday = () => (today.value = readDay())
