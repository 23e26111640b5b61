export { default as CategorySheet } from './CategorySheet.vue'
export { default as PopupShell } from './PopupShell.vue'
export { appLink, mapApps, mapLink, type MapApp } from './navigation'
export { ending, isOver, type Step } from './saving'
