import { opensScreensOf } from '@/testing/openScreens'

// Vantrel and lumbrisk have the most screens of their own: a separate file runs in parallel with the others.
opensScreensOf(owner => ['vantrel', 'lumbrisk'].includes(owner))
