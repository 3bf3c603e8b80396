export { RecorderProvider } from './RecorderProvider.tsx'
export { UploadDialogProvider, useUploadDialog } from './UploadDialogProvider.tsx'
export { UploadProvider } from './UploadProvider.tsx'
export { UploadsTray } from './UploadsTray.tsx'
