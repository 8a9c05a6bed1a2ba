import {
  BarcodeDetector,
  prepareZXingModule,
  purgeZXingModule,
  type BarcodeFormat,
  type DetectedBarcode,
} from 'barcode-detector/ponyfill'
import wasm from 'zxing-wasm/reader/zxing_reader.wasm?url'

// By default the package loads this file from the internet.
const overrides = { locateFile: () => wasm }

/** Loads the code reader. Rejects without a network, and can then be called again. */
export async function loadReader() {
  try {
    await prepareZXingModule({ overrides, fireImmediately: true })
  } catch (error) {
    purgeZXingModule()
    throw error
  }
}

type Picture = HTMLVideoElement | HTMLImageElement

function middleOf(picture: Picture) {
  const isVideo = picture instanceof HTMLVideoElement
  return {
    x: (isVideo ? picture.videoWidth : picture.naturalWidth) / 2,
    y: (isVideo ? picture.videoHeight : picture.naturalHeight) / 2,
  }
}

/**
 * Returns a function that reads a code of the given formats from a picture. Of several codes it takes the one nearest to the
 * middle, where the user aims.
 */
export function codeReader(formats: string[]) {
  const detector = new BarcodeDetector({ formats: formats as BarcodeFormat[] })
  return async (picture: Picture): Promise<string | undefined> => {
    const codes = await detector.detect(picture)
    const middle = middleOf(picture)
    const distanceToMiddle = ({ boundingBox: { x, y, width, height } }: DetectedBarcode) =>
      Math.hypot(x + width / 2 - middle.x, y + height / 2 - middle.y)
    return codes.sort((a, b) => distanceToMiddle(a) - distanceToMiddle(b))[0]?.rawValue
  }
}

export async function readPhoto(file: Blob, read: ReturnType<typeof codeReader>) {
  const photo = new Image()
  photo.src = URL.createObjectURL(file)
  try {
    await photo.decode()
    return await read(photo)
  } finally {
    URL.revokeObjectURL(photo.src)
  }
}
