import { onScopeDispose, ref, type Ref } from 'vue'

/** The camera at the back of the device, shown in a video element until the view closes. */
export function useLiveCamera(video: Ref<HTMLVideoElement | null>) {
  let stream: MediaStream | undefined
  let isClosed = false
  const isTorchOn = ref<boolean>()

  const stopCamera = () => stream?.getTracks().forEach(track => track.stop())
  onScopeDispose(() => {
    isClosed = true
    stopCamera()
  })

  /** Rejects without HTTPS, without a camera, or when the user refuses access. */
  async function start() {
    const size = { width: { ideal: 1280 }, height: { ideal: 720 } }
    stream = await navigator.mediaDevices.getUserMedia({ video: { facingMode: 'environment', ...size } })
    if (isClosed || !video.value) return stopCamera()
    video.value.srcObject = stream
    await video.value.play()
    const [track] = stream.getVideoTracks()
    if ((track.getCapabilities?.() as { torch?: boolean } | undefined)?.torch) isTorchOn.value = false
  }

  async function switchTorch() {
    const torch = !isTorchOn.value
    await stream?.getVideoTracks()[0].applyConstraints({ advanced: [{ torch } as MediaTrackConstraintSet] })
    isTorchOn.value = torch
  }

  /** `isTorchOn` is undefined if there is no torch. */
  return { start, isTorchOn, switchTorch }
}
