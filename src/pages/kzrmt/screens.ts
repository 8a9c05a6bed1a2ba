import { mouldScreens } from '@/business/moulds/screens'

/** The moulds of the standard edition, and of all others that have no pages of their own. */
export default mouldScreens()
