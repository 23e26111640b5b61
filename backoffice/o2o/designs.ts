import { design } from '../core/designs.ts'

/** The design of the page of local goods. */
design('o2odetails', () => [{ moduleName: 'O2ODetails', private: { upgrade: 'two', shopbg_colorr: '#ffffff' } }])
