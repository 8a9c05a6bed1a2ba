/*
 * Maps two test pages to components that load on demand.
 */
import { screen } from '@/kit/pages/screens'

export default {
  index: screen(() => import('./BluetoothTest.vue')),
  scan: screen(() => import('./ScanTest.vue')),
}
