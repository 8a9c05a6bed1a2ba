import type { EChartsType } from 'echarts/core'
import { nextTick, onMounted, onUnmounted, ref, watch, type Ref } from 'vue'
import { usePage } from '@/kit/pages/usePage'
import { ink, type Chart } from './chart'

/** All charts wait for the same code: a tap on one box asks for it in the name of all. */
const retries = ref(0)

function resize(drawn: EChartsType) {
  const { clientWidth, clientHeight } = drawn.getDom()
  if (clientWidth && (clientWidth !== drawn.getWidth() || clientHeight !== drawn.getHeight())) drawn.resize()
}

/** Draws a chart into a box: anew with new data, and when the phone is turned. Its code comes with the first one, or fails to. */
export function useChart(box: Readonly<Ref<HTMLElement | null>>, chart: () => Chart | undefined) {
  const { onShow } = usePage()
  const state = ref<'waiting' | 'drawn' | 'failed'>('waiting')
  let drawn: EChartsType | undefined
  /** What the box shows, which is an older one after new data came to a covered page. */
  let shown: Chart | undefined

  function clear() {
    drawn?.dispose()
    drawn = shown = undefined
    state.value = 'waiting'
  }

  async function draw() {
    const wanted = chart()
    const element = box.value
    if (!element || !wanted) return clear()
    if (state.value === 'failed') state.value = 'waiting'
    const parts = await Promise.all([import('./library'), wanted.parts?.()]).catch(() => undefined)
    // The user may have gone on while the first chart waited for its code.
    if (wanted !== chart() || element !== box.value) return
    if (!parts) {
      clear()
      state.value = 'failed'
      return
    }
    // A covered page has no size to draw in.
    if (!element.clientWidth) return
    if (drawn?.getDom() !== element) clear()
    drawn ??= parts[0].init(element)
    resize(drawn)
    // Texts are measured before they are drawn, and so need the font by name.
    const { fontFamily } = getComputedStyle(element)
    drawn.setOption({ ...wanted.option, textStyle: { fontFamily, fontSize: 13, color: ink } }, true)
    shown = wanted
    state.value = 'drawn'
  }

  const fit = () => (drawn && shown === chart() ? resize(drawn) : draw())

  watch([box, chart], draw, { flush: 'post' })
  watch(retries, () => state.value === 'failed' && draw())
  // A page that was covered has its size only after that.
  onShow(() => nextTick(fit))
  onMounted(() => window.addEventListener('resize', fit))
  onUnmounted(() => {
    window.removeEventListener('resize', fit)
    clear()
  })
  return { state, retry: () => (retries.value += 1) }
}
