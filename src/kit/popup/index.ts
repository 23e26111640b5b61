export { default as PopupShell } from './PopupShell.vue'
export { mapApps, mapLink, type MapApp } from './navigation'
export { ending, isOver, type Step } from './saving'
