import { mkdirSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Plugin } from 'vite'

/** The icons of the control set come inside its styles, which hold up the first screen. As a file of their own they do not. */
export function iconFont(): Plugin {
  let folder = ''
  return {
    name: 'icon-font',
    apply: 'build',
    enforce: 'pre',
    configResolved({ cacheDir }) {
      folder = cacheDir
    },
    transform: {
      filter: { id: /vant\/es\/icon\/index\.css/ },
      handler(styles) {
        // Behind it stands an older format, which would come from a foreign host.
        const font = /url\(data:font\/woff2;[^,]*base64,([\w+/=]+)\)[^;}]*/.exec(styles)
        if (!font) return this.error('The icon font is not where it was.')
        mkdirSync(folder, { recursive: true })
        const file = join(folder, 'icons.woff2')
        writeFileSync(file, Buffer.from(font[1], 'base64'))
        return styles.replace(font[0], `url(${file}) format("woff2")`)
      },
    },
  }
}
