import { testScreensOf } from '@/testing/openScreens'

// The standard edition has the most screens, and so a test file of its own.
testScreensOf(owner => owner === 'standard')
