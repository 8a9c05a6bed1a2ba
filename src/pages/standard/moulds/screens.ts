import { mouldScreens } from '@/business/moulds/screens'

/** Mould screens of the standard edition, shared by all editions without their own. */
export default mouldScreens()
