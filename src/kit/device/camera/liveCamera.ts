import { onScopeDispose, ref, type Ref } from 'vue'

/** The camera at the back of the device, shown in a video element until the view closes. */
export function useLiveCamera(video: Ref<HTMLVideoElement | null>) {
  let stream: MediaStream | undefined
  let isOver = false
  const lit = ref<boolean>()

  const release = () => stream?.getTracks().forEach(track => track.stop())
  onScopeDispose(() => {
    isOver = true
    release()
  })

  /** Rejects where there is none: without HTTPS, without a camera, or when the user refuses. */
  async function start() {
    const size = { width: { ideal: 1280 }, height: { ideal: 720 } }
    stream = await navigator.mediaDevices.getUserMedia({ video: { facingMode: 'environment', ...size } })
    if (isOver || !video.value) return release()
    video.value.srcObject = stream
    await video.value.play()
    const [track] = stream.getVideoTracks()
    if ((track.getCapabilities?.() as { torch?: boolean } | undefined)?.torch) lit.value = false
  }

  async function switchTorch() {
    const torch = !lit.value
    await stream?.getVideoTracks()[0].applyConstraints({ advanced: [{ torch } as MediaTrackConstraintSet] })
    lit.value = torch
  }

  /** `lit`: whether the torch is on; nothing while there is none. */
  return { start, lit, switchTorch }
}
