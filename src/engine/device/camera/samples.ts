/** The pictures in the album of a new phone. */
export const photos = [
  'cat-face',
  'hibiscus',
  'sunset',
  'running-shoe',
  'teacup-without-handle',
  'dog-face',
  'strawberry',
  'backpack',
]

export const samplePictures = () => photos.map((name) => `/image/album/${name}.webp`)

/** The sample films show these goods of the mall. */
const filmed = ['903032', '903561', '903571', '903511', '903541']

export const sampleFilms = (siteUrl: string) =>
  filmed.map((id) => new URL(`pic/goods/video/mall/${id}.webm`, siteUrl).href)
