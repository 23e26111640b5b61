export { default as CategorySheet } from './CategorySheet.vue'
export { default as PopupShell } from './PopupShell.vue'
export { appLink, mapApps, mapLink, type MapApp } from './navigation'
export { resultOf, isFinished, type Step } from './saving'
