import { ref } from 'vue'
import { readDay } from './spans'

/** For what ends today. A screen may stay open overnight: it looks for the new day when it shows, and when it is pulled down. */
export const today = ref(readDay())
export const lookForNewDay = () => (today.value = readDay())
