import { opensScreensOf } from '@/testing/openScreens'

opensScreensOf(owner => !['standard', 'arvelin', 'vantrel', 'lumbrisk'].includes(owner))
