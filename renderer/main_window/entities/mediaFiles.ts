import { UPLOAD_MIME_TYPES } from '~/bridge/uploads.ts'
import videoPlaceholder from './videoPlaceholder.svg'
import type { ThumbnailPicture } from './Thumbnail.tsx'

/** The files that hold audio or video, as far as they can become recordings. */
export const MEDIA_FILE_EXTENSIONS = Object.keys(UPLOAD_MIME_TYPES)

export const VIDEO_THUMBNAIL_FALLBACK: ThumbnailPicture = { src: videoPlaceholder, width: 1440, height: 810 }
