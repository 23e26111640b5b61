import type { ElementNode, NodeTransform } from '@vue/compiler-core'

/* Numbers of the compiler's node types. */
const [element, attribute, text] = [1, 6, 2]
/* Elements have the tag type 0, components 1, slots and templates more. */
const component = 1

const has = (node: ElementNode, name: string) => node.props.some((prop) => prop.name === name)

function addAttributes(node: ElementNode, added: Record<string, string>) {
  const { loc } = node
  for (const [name, content] of Object.entries(added))
    node.props.push({ type: attribute, name, nameLoc: loc, value: { type: text, content, loc }, loc })
}

/**
 * Makes elements with `data-tap` links for keyboards and screen readers, unless they are buttons or have a role. If all
 * entries of a list become links, the list loses its role. A component passes the attributes on to its element.
 * Elements that can be tapped only sometimes get the attributes from `tapLink` of the kit.
 */
export const tapsAreLinks: NodeTransform = (node) => {
  if (!('tagType' in node) || node.tagType > component || has(node, 'role')) return
  if (/^[uo]l$/.test(node.tag)) {
    const entries = node.children.filter((child): child is ElementNode => (child.type as number) === element)
    if (entries.length && entries.every((entry) => has(entry, 'data-tap'))) addAttributes(node, { role: 'none' })
  } else if (has(node, 'data-tap') && !/^(button|a|input|label)$/.test(node.tag)) {
    addAttributes(node, { role: 'link', tabindex: '0' })
  }
}
