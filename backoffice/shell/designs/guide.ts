import { design } from '../../core/designs.ts'

/** The first module is the advert that greets the user when the app starts. */
design('guide', () => [
  { moduleName: 'Guide', private: { show: '0', type: '0', image: '', topclick: '', Adstyle: '0' } },
])
