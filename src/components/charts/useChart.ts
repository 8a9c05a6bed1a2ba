import type { EChartsType } from 'echarts/core'
import { nextTick, onMounted, onUnmounted, watch, type Ref } from 'vue'
import { usePage } from '@/kit/pages/usePage'
import { ink, type Chart } from './chart'

/** Draws a chart into a box: anew with new data, and when the phone is turned. */
export function useChart(box: Readonly<Ref<HTMLElement | null>>, chart: () => Chart | undefined) {
  const { onShow } = usePage()
  let drawn: EChartsType | undefined

  function clear() {
    drawn?.dispose()
    drawn = undefined
  }

  async function draw() {
    const wanted = chart()
    const element = box.value
    if (!element || !wanted) return clear()
    const [{ init }] = await Promise.all([import('./library'), wanted.parts?.()])
    // The user may have gone on while the first chart waited for its code. A covered page has no size to draw in.
    if (wanted !== chart() || element !== box.value || !element.clientWidth) return
    if (drawn?.getDom() !== element) clear()
    drawn ??= init(element)
    // Texts are measured before they are drawn, and so need the font by name.
    const { fontFamily } = getComputedStyle(element)
    drawn.setOption({ ...wanted.option, textStyle: { fontFamily, fontSize: 13, color: ink } }, true)
  }

  function fit() {
    if (!drawn) return draw()
    const { clientWidth, clientHeight } = drawn.getDom()
    if (clientWidth && (clientWidth !== drawn.getWidth() || clientHeight !== drawn.getHeight())) drawn.resize()
  }

  watch([box, chart], draw, { flush: 'post' })
  // A page that was covered has its size only after that.
  onShow(() => nextTick(fit))
  onMounted(() => window.addEventListener('resize', fit))
  onUnmounted(() => {
    window.removeEventListener('resize', fit)
    clear()
  })
}
