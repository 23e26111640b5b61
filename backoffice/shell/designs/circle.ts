import type { PageModule } from '../../core/designs.ts'

/** The tabs of share material. `school` and `material` are pages of their own kind. */
export const circle: PageModule[] = [
  {
    moduleName: 'Circle',
    private: { advert: {}, cardType: 1, radius: ['topl', 'topr', 'bottomr', 'bottoml'], imgh: 2.4 },
    dataset: [
      { id: 1, name: '今日爆款' },
      { id: 2, name: '好物种草' },
      { id: 'material', name: '宣传素材' },
      { id: 'school', name: '商学院' },
    ],
  },
]
