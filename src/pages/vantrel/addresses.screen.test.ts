import { opensScreensOf } from '@/testing/openScreens'

// Both have many screens of their own. A file for them runs beside the others.
opensScreensOf(owner => ['vantrel', 'lumbrisk'].includes(owner))
