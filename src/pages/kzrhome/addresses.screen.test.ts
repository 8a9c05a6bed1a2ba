import { opensScreensOf } from '@/testing/openScreens'

// The standard edition and the pages that all have are the most of all.
opensScreensOf(owner => owner === 'standard')
