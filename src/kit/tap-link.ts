/**
 * The attributes of an element that can be tapped only sometimes. If it always can, `data-tap` is enough.
 *
 *     <li v-bind="choose ? tapLink : {}" @click="choose?.(goods)">
 */
export const tapLink = { role: 'link', tabindex: 0, 'data-tap': '' }
