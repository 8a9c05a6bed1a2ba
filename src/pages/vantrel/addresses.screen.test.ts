import { testScreensOf } from '@/testing/openScreens'

// Vantrel and lumbrisk have the most screens of their own: a separate file runs in parallel with the others.
testScreensOf(owner => ['vantrel', 'lumbrisk'].includes(owner))
