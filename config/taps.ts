import type { NodeTransform } from '@vue/compiler-core'

/* As the compiler numbers them. */
const [attribute, text] = [6, 2]
const plain = 0

const added = { role: 'link', tabindex: '0' }

/**
 * What can be tapped without being a button leads somewhere, such as the card of some goods. Here it becomes a link for
 * those who use a keyboard or a screen reader, too.
 */
export const tapsAreLinks: NodeTransform = (node) => {
  if (!('tagType' in node) || node.tagType !== plain || /^(button|a|input|label)$/.test(node.tag)) return
  const has = (name: string) => node.props.some((prop) => prop.name === name)
  if (!has('data-tap') || has('role')) return
  const { loc } = node
  for (const [name, content] of Object.entries(added))
    node.props.push({ type: attribute, name, nameLoc: loc, value: { type: text, content, loc }, loc })
}
