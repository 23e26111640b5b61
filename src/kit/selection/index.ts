export { useManageMode, type ManageMode } from './manage-mode'
export { useSelection, type Selection } from './selection'
export { default as SelectionBar } from './SelectionBar.vue'
export { default as TickBox } from './TickBox.vue'
