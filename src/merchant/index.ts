/** What other folders use of merchants: the pages and functions for an application to the operator. */
export { fieldsOf, reviewStates, type Application } from './applying/application'
export { default as ApplicationPage } from './applying/ApplicationPage.vue'
export { default as ReviewPage } from './applying/ReviewPage.vue'
export { useApplication } from './applying/useApplication'
