import { ref } from 'vue'

/** Whether the app is on the screen, not in the background. */
export const appVisible = ref(typeof document === 'undefined' || !document.hidden)

if (typeof document !== 'undefined') document.addEventListener('visibilitychange', () => (appVisible.value = !document.hidden))
