import type { EChartsType } from 'echarts/core'
import { nextTick, onMounted, onUnmounted, ref, watch, type Ref } from 'vue'
import { usePage } from '@/kit/pages/usePage'
import { ink, type Chart } from './chart'

/** Number of retries. All charts wait for the same library, so one retry applies to all of them. */
const retries = ref(0)

function resize(instance: EChartsType) {
  const { clientWidth, clientHeight } = instance.getDom()
  if (clientWidth && (clientWidth !== instance.getWidth() || clientHeight !== instance.getHeight())) instance.resize()
}

/**
 * Draws a chart into a box, and again when its data or the screen size changes. The chart library is loaded with the first chart.
 */
export function useChart(box: Readonly<Ref<HTMLElement | null>>, chart: () => Chart | undefined) {
  const { onShow } = usePage()
  const state = ref<'waiting' | 'drawn' | 'failed'>('waiting')
  let instance: EChartsType | undefined
  /** Chart that is drawn at the moment. It is outdated if new data arrived while the page was covered. */
  let drawnChart: Chart | undefined

  function clear() {
    instance?.dispose()
    instance = drawnChart = undefined
    state.value = 'waiting'
  }

  async function draw() {
    const newChart = chart()
    const element = box.value
    if (!element || !newChart) return clear()
    if (state.value === 'failed') state.value = 'waiting'
    const parts = await Promise.all([import('./library'), newChart.parts?.()]).catch(() => undefined)
    // The chart or its box may have changed while the library was loading.
    if (newChart !== chart() || element !== box.value) return
    if (!parts) {
      clear()
      state.value = 'failed'
      return
    }
    // A covered page has no size to draw in.
    if (!element.clientWidth) return
    if (instance?.getDom() !== element) clear()
    instance ??= parts[0].init(element)
    resize(instance)
    // The library measures texts before it draws them, and needs the name of the font for that.
    const { fontFamily } = getComputedStyle(element)
    instance.setOption({ ...newChart.option, textStyle: { fontFamily, fontSize: 13, color: ink } }, true)
    drawnChart = newChart
    state.value = 'drawn'
  }

  const fit = () => (instance && drawnChart === chart() ? resize(instance) : draw())

  watch([box, chart], draw, { flush: 'post' })
  watch(retries, () => state.value === 'failed' && draw())
  // A covered page has no size until it has been rendered again.
  onShow(() => nextTick(fit))
  onMounted(() => window.addEventListener('resize', fit))
  onUnmounted(() => {
    window.removeEventListener('resize', fit)
    clear()
  })
  return { state, retry: () => (retries.value += 1) }
}
