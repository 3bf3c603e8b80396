/** Captures in a hidden page: opens the inputs, mixes them into one channel and hands its samples to the host. */
import { contextBridge, ipcRenderer } from 'electron'
import { PAGE_CHANNEL, type Input, type PageCalls, type PageMessage } from './messages.ts'
import { recordSamples, type RecorderOrder } from './recordSamples.ts'

/** The user's own device is in use by the meeting, so nothing may change its volume or how it sounds there. */
const UNPROCESSED = { echoCancellation: false, noiseSuppression: false, autoGainControl: false }

/** Mixing in larger pieces wakes the machine less often, and loses no time on one that is busy. */
const LATENCY_S = 0.05

const DEVICE_KINDS: Record<Input, MediaDeviceKind> = { system: 'audiooutput', microphone: 'audioinput' }

interface OpenInput {
  track: MediaStreamTrack
  source: MediaStreamAudioSourceNode
}

const inputs: Partial<Record<Input, OpenInput>> = {}
/** What the system's default devices are, in a word that changes with them. */
const devices: Partial<Record<Input, string>> = {}
let context: AudioContext
let recorder: AudioWorkletNode
let microphone: GainNode

const tell = (message: PageMessage) => ipcRenderer.send(PAGE_CHANNEL, message)
const order = (what: RecorderOrder) => recorder.port.postMessage(what)

async function openTrack(input: Input): Promise<MediaStreamTrack> {
  const { mediaDevices } = navigator
  if (input === 'microphone') return (await mediaDevices.getUserMedia({ audio: UNPROCESSED })).getAudioTracks()[0]!
  // `restrictOwnAudio` leaves out what the client itself plays.
  const audio = { ...UNPROCESSED, restrictOwnAudio: true }
  // Sound comes only along with a picture, which nobody needs.
  const stream = await mediaDevices.getDisplayMedia({ audio, video: { width: 16, height: 16, frameRate: 1 } })
  for (const picture of stream.getVideoTracks()) picture.stop()
  const [track] = stream.getAudioTracks()
  if (track?.readyState !== 'live') throw new DOMException('The system gives no sound', 'NotAllowedError')
  return track
}

async function findDevice(input: Input): Promise<string> {
  const all = (await navigator.mediaDevices.enumerateDevices()).filter(({ kind }) => kind === DEVICE_KINDS[input])
  return (all.find(({ deviceId }) => deviceId === 'default') ?? all[0])?.groupId ?? ''
}

function connect(input: Input, track: MediaStreamTrack): void {
  const before = inputs[input]
  const source = context.createMediaStreamSource(new MediaStream([track]))
  source.connect(input === 'microphone' ? microphone : recorder)
  before?.source.disconnect()
  before?.track.stop()
  inputs[input] = { track, source }
  track.addEventListener('ended', () => tell({ type: 'lost', input }))
  track.addEventListener('mute', () => tell({ type: 'silenced', input }))
  track.addEventListener('unmute', () => tell({ type: 'heard', input }))
}

const calls: PageCalls = {
  async start(sampleRate) {
    // Its time is the system's and not that of a device, which can be unplugged.
    const sinkId = { type: 'none' }
    context = new AudioContext({ sampleRate, sinkId, latencyHint: LATENCY_S } as AudioContextOptions)
    const script = new Blob([`(${String(recordSamples)})()`], { type: 'text/javascript' })
    await context.audioWorklet.addModule(URL.createObjectURL(script))
    recorder = new AudioWorkletNode(context, 'recorder', {
      numberOfOutputs: 0,
      channelCount: 1,
      channelCountMode: 'explicit',
    })
    recorder.port.onmessage = ({ data }: MessageEvent<PageMessage>) => tell(data)
    microphone = new GainNode(context)
    microphone.connect(recorder)
  },

  async open(input) {
    try {
      devices[input] = await findDevice(input)
      connect(input, await openTrack(input))
      return null
    } catch (error) {
      return error instanceof Error ? error.name : String(error)
    }
  },

  setMicrophoneMuted: (muted) => void (microphone.gain.value = muted ? 0 : 1),
  setPaused: (paused) => order(paused ? 'pause' : 'resume'),
  stop: () => order('stop'),
}

navigator.mediaDevices.addEventListener('devicechange', async () => {
  for (const input of Object.keys(devices) as Input[]) {
    if ((await findDevice(input)) !== devices[input]) tell({ type: 'moved', input })
  }
})

contextBridge.exposeInMainWorld('capture', calls)
