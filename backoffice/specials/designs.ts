import { bannerAddress } from '../core/addresses.ts'
import { design, type PageModule } from '../core/designs.ts'
import { special } from '../shell/designs/parts.ts'
import { materialId } from '../goods/materials.ts'

interface Topic {
  /** The kind of its cards. */
  liststyle: string
  banner: { title: string; subtitle: string; emoji: string; hue: number }
  /** The tabs, each with the id of a category; 0 stands for all goods. */
  tabs: [string, number][]
}

/** A page of goods with a banner and tabs. */
const topic = ({ liststyle, banner, tabs }: Topic): PageModule[] => [
  {
    moduleName: 'Topic',
    private: {
      liststyle,
      banner: bannerAddress({ ...banner, width: 1080, height: 494 }),
      ...special('tb', 'material', { material_id: String(materialId('couponLive', 0)) }),
    },
    dataset: tabs.map(([name, category]) => ({ name, material_id: materialId('couponLive', category) })),
  },
]

design('winter', () =>
  topic({
    liststyle: 'pddspeciallist2',
    banner: { title: '冬日暖衣', subtitle: '从头暖到脚，领券再减', emoji: 'scarf', hue: 205 },
    tabs: [
      ['女士外套', 104],
      ['男士外套', 203],
      ['帽子围巾', 603],
      ['家居服', 301],
      ['床上用品', 1001],
    ],
  }),
)

design('snacks', () =>
  topic({
    liststyle: 'couponlive',
    banner: { title: '零食铺子', subtitle: '追剧聚会，一次囤够', emoji: 'popcorn', hue: 35 },
    tabs: [
      ['全部好吃的', 9],
      ['零食', 901],
      ['生鲜', 902],
      ['粮油冲饮', 903],
      ['厨具', 1002],
      ['厨房电器', 1201],
      ['猫咪也要吃', 1501],
    ],
  }),
)
