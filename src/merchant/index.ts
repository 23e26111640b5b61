/** What other folders use of merchants: how one applies to the operator, and learns what became of it. */
export { fieldsOf, stands, type Application } from './applying/application'
export { default as ApplicationPage } from './applying/ApplicationPage.vue'
export { default as ServiceButton } from './applying/ServiceButton.vue'
export { default as StandPage } from './applying/StandPage.vue'
export { useApplication } from './applying/useApplication'
