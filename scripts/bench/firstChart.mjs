/**
 * Opens a screen with the first chart of the session. Returns the time from the tap to the drawn chart, and the files that were
 * loaded for the chart alone.
 */
export const measureFirstChart = link =>
  link.evaluate(async element => {
    const frame = () => new Promise(resolve => requestAnimationFrame(resolve))
    const start = performance.now()
    let chartPlacedAt = start
    element.click()
    while (!document.querySelector('.chart-box')) {
      chartPlacedAt = performance.now()
      await frame()
    }
    while (!document.querySelector('.chart-box path')) await frame()
    const time = performance.now() - start
    const code = performance
      .getEntriesByType('resource')
      .filter(file => /\.(js|css)$/.test(file.name) && file.startTime > chartPlacedAt)
    return { time, files: code.length, size: code.reduce((sum, file) => sum + file.transferSize, 0) / 1000 }
  })
