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
