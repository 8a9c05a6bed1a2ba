import { opensScreensOf } from '@/testing/openScreens'

// The standard edition has the most screens, and so a test file of its own.
opensScreensOf(owner => owner === 'standard')
