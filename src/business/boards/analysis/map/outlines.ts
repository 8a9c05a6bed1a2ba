// Loaded with the first map. The outlines have their own licence, see regions.LICENSE.
import { MapChart } from 'echarts/charts'
import { registerMap, use } from 'echarts/core'
import regions from './regions.json'

use(MapChart)
registerMap('china', regions as Parameters<typeof registerMap>[1])
