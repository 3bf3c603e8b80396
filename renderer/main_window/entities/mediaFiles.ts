import videoPlaceholder from './videoPlaceholder.svg'
import type { ThumbnailPicture } from './Thumbnail.tsx'

/** The files that hold audio or video, as far as they can become recordings. */
export const MEDIA_FILE_EXTENSIONS = ['.mp3', '.wav', '.ogg', '.aac', '.m4a', '.weba', '.mp4', '.webm']

export const VIDEO_THUMBNAIL_FALLBACK: ThumbnailPicture = { src: videoPlaceholder, width: 1440, height: 810 }
