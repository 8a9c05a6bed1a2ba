import { opensScreensOf } from '@/testing/openScreens'

// It has many screens of its own. A file for itself runs beside the others.
opensScreensOf(owner => owner === 'arvelin')
