import { opensScreensOf } from '@/testing/openScreens'

opensScreensOf(owner => owner !== 'arvelin')
