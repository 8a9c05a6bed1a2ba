import { opensScreensOf } from '@/testing/openScreens'

// It has the most screens of its own. A file for itself runs beside the other one.
opensScreensOf(owner => owner === 'arvelin')
