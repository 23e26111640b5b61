import { design } from '../core/designs.ts'

/** How the page of goods of a local shop looks. */
design('o2odetails', () => [{ moduleName: 'O2ODetails', private: { upgrade: 'two', shopbg_colorr: '#ffffff' } }])
