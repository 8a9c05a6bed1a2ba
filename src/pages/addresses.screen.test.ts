import { opensScreensOf } from '@/testing/openScreens'

opensScreensOf(owner => !['standard', 'arvelin'].includes(owner))
