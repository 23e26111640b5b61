/** What other folders and the pages of the shell use of page designs. */
export { default as BottomBar } from './modules/BottomBar.vue'
export { hostModules, type ModuleHost } from './modules/host'
export { default as ModelCate } from './modules/ModelCate.vue'
export { default as ModelCommon } from './modules/ModelCommon.vue'
export { default as ModelUser } from './modules/ModelUser.vue'
