/*
 * Offers the sign-in page, which is imported statically and so loads together with this module.
 */
import { screen } from '@/kit/pages/screens'
import Login from './Login.vue'

export default { index: screen(async () => ({ default: Login })) }
