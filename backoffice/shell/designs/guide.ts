import { design } from '../../core/designs.ts'

/** The first module is the advert at the start of the app. */
design('guide', () => [
  { moduleName: 'Guide', private: { show: '0', type: '0', image: '', topclick: '', Adstyle: '0' } },
])
