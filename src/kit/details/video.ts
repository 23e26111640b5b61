/** The page's one video stops when the user turns to something else. */
export const pauseVideo = () => document.querySelector('video')?.pause()
