const names = [
  'cat-face',
  'hibiscus',
  'sunset',
  'running-shoe',
  'teacup-without-handle',
  'dog-face',
  'strawberry',
  'backpack',
]

/** Pictures to choose from before there is one in the album. */
export const samplePictures = (siteUrl: string) =>
  names.map((name, i) => new URL(`pic/${name}/${(i * 47) % 360}.webp?w=600`, siteUrl).href)

/** The goods of the mall that somebody with this phone has filmed. */
const filmed = ['903032', '903561', '903571', '903511', '903541']

/** Films to choose from, as well. */
export const sampleFilms = (siteUrl: string) =>
  filmed.map((id) => new URL(`pic/goods/video/mall/${id}.webm`, siteUrl).href)
