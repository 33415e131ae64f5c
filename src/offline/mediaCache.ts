/** Where the worker keeps narration and videos that were played. */
export const MEDIA_CACHE = 'ravelo-media-v1'
