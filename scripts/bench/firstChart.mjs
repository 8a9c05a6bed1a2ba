/**
 * Opens a screen that draws, while no chart has been drawn before. Answers how long that takes from the tap to the drawn chart, and
 * what came for the chart alone, after the screen and its figures.
 */
export const measureFirstChart = link =>
  link.evaluate(async element => {
    const frame = () => new Promise(resolve => requestAnimationFrame(resolve))
    const start = performance.now()
    let placed = start
    element.click()
    while (!document.querySelector('.chart-box')) {
      placed = performance.now()
      await frame()
    }
    while (!document.querySelector('.chart-box path')) await frame()
    const time = performance.now() - start
    const code = performance.getEntriesByType('resource').filter(file => /\.(js|css)$/.test(file.name) && file.startTime > placed)
    return { time, files: code.length, size: code.reduce((sum, file) => sum + file.transferSize, 0) / 1000 }
  })
