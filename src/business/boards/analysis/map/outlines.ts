// Loaded with the first map. The outlines stand under a licence of their own, beside them.
import { MapChart } from 'echarts/charts'
import { registerMap, use } from 'echarts/core'
import regions from './regions.json'

use(MapChart)
registerMap('china', regions as Parameters<typeof registerMap>[1])
