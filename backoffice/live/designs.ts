import { backdropAddress, bannerAddress, studioAddress } from '../core/addresses.ts'
import { design, type ModuleItem, type PageModule } from '../core/designs.ts'
import { findMallGoods } from '../wares/shelves.ts'
import type { Office } from '../office.ts'
import { showsOnAir } from '../shell/designs/parts.ts'
import { anchorById } from './lives.ts'
import { programme, showOf } from './programme.ts'
import { tagName } from './tags.ts'
import { isPublished, postsOf } from './videos.ts'

interface Slide {
  title: string
  subtitle: string
  emoji: string
  hue: number
  /** The id of the anchor or of the short video that the slide opens. */
  id: string
  type?: 'anchor' | 'video'
}

const imgh = 2.4
const width = 1030

/** The banner of a channel. Each slide has a second picture for the ground behind the header and the banner. */
const stage = (slides: Slide[]): PageModule => ({
  moduleName: 'LunboImg',
  public: { cardType: 1 },
  private: { imgh, autoplay: 1, speed: 5, loop: 1, style: 'slide' },
  dataset: slides.map(({ title, subtitle, emoji, hue, id, type }): ModuleItem => ({
    imgurl: bannerAddress({ title, subtitle, emoji, hue, width, height: Math.round(width / imgh) }),
    imgurlTwo: backdropAddress({ emoji, hue }),
    route: { url: '', name: '', openType: 'win', title: id },
    ...(type && { type }),
  })),
})

/** A slide for an anchor, from a line such as "8005 口红试色 一支一支涂". */
const hosted = (line: string): Slide => {
  const [id, title, subtitle] = line.split(' ')
  const { emoji, hue } = showOf(id)!
  return { id, title, subtitle, emoji, hue }
}

/** The longest title that fits beside the play mark in the middle of a slide. */
const mostLetters = 4

/** A slide for the anchor's latest video. The list is empty if there is none with goods for sale. */
function newest(office: Office, anchor: string): Slide[] {
  const video = postsOf(office, anchor).find(isPublished)
  const goods = findMallGoods(office, 'Z', video?.goods[0])
  if (!video || !goods) return []
  const [{ icon, hue }] = goods.pictures
  const name = goods.sort?.kind.name ?? goods.store.name
  const title = name.length > mostLetters ? `${tagName(video.tag)}好物` : name
  const subtitle = `${anchorById(office, anchor)?.username}推荐`
  return [{ type: 'video', id: String(video.id), title, subtitle, emoji: icon, hue }]
}

design('anchor', () => [
  stage(['8003 春夏穿搭 小个子这样穿', '8001 深夜零食 边看边省钱', '8005 口红试色 一支一支涂'].map(hosted)),
  { moduleName: 'LiveList', private: { liststyle: 'two' } },
])

design('video', (office) => [
  stage([
    ...newest(office, '8004'),
    { ...hosted('8006 新手妈妈 跟她少走弯路'), type: 'anchor' },
    ...newest(office, '8002'),
  ]),
])

showsOnAir(() =>
  programme
    .toSorted((one, other) => other.crowd - one.crowd)
    .slice(0, 6)
    .map((show) => ({ id: show.anchor, title: show.titles[0], num: show.crowd, imgurl: studioAddress(show) })),
)
