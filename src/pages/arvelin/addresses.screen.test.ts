import { testScreensOf } from '@/testing/openScreens'

// arvelin has many screens of its own. They are tested in a file of their own, which runs in parallel with the others.
testScreensOf(owner => owner === 'arvelin')
