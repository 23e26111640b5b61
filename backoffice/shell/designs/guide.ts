import type { PageModule } from '../../core/designs.ts'

/** The first module is the advert that greets the user when the app starts. */
export const guide: PageModule[] = [
  { moduleName: 'Guide', private: { show: '0', type: '0', image: '', topclick: '', Adstyle: '0' } },
]
