export { useRecordingCaches } from './recordingCaches.ts'
