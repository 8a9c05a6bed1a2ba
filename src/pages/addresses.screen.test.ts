/*
 * Runs the shared screen tests for owners other than these four.
 */
import { testScreensOf } from '@/testing/openScreens'

testScreensOf(owner => !['standard', 'arvelin', 'vantrel', 'lumbrisk'].includes(owner))
