import type { ScopeCategory } from '@/api/storePromotions'

const LEVELS = 3

export interface CategoryNode {
  id: string
  name: string
  children: CategoryNode[]
}

/** A record whose parent is missing, or which lies below the third level, is left out. */
export function categoryTree(records: ScopeCategory[], level = 0, parentId?: string): CategoryNode[] {
  if (level === LEVELS) return []
  return records
    .filter((record) => Number(record.level) === level && (!level || String(record.pId) === parentId))
    .map(({ id, name = '' }) => ({ id: String(id), name, children: categoryTree(records, level + 1, String(id)) }))
}

const inTreeOrder = (nodes: CategoryNode[]): CategoryNode[] =>
  nodes.flatMap((node) => [node, ...inTreeOrder(node.children)])

export const tickedNodes = (roots: CategoryNode[], ticked: string[]) =>
  inTreeOrder(roots).filter(({ id }) => ticked.includes(id))

/** The ticked ids after a tap on `tapped`, which lies under `root` or is it. */
export function toggleCategory(ticked: string[], root: CategoryNode, tapped: CategoryNode): string[] {
  const next = new Set(ticked)
  const set = ({ id }: CategoryNode, on: boolean) => (on ? next.add(id) : next.delete(id))

  for (const node of inTreeOrder([tapped])) set(node, !ticked.includes(tapped.id))
  for (const parent of [...root.children, root]) {
    if (parent.children.length)
      set(
        parent,
        parent.children.every(({ id }) => next.has(id)),
      )
  }
  return [...next]
}
