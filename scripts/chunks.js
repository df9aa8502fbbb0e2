// Left to itself, the bundler gives every shared component a file of its own, and a page opens with dozens of them.

/** What only its own pages may pay for. */
const HEAVY = /node_modules\/(@vant\/area-data|leaflet|@tiptap)\//
const APP = /\/index\.html$/
const AGREEMENTS = /\/static\/html\/\w+\.html$/
const SHELL = /\/platform\/shell\/index\.ts$/

/** Whether following `links` from a module leads to one that matches. */
function reaches(graph, id, links, pattern, seen = new Set()) {
  if (seen.has(id)) return false
  seen.add(id)
  return pattern.test(id) || !!graph.getModuleInfo(id)?.[links].some((to) => reaches(graph, to, links, pattern, seen))
}

/** @type {import('vite').Rolldown.CodeSplittingGroup[]} */
export const chunkGroups = [
  // The launch. The agreements are documents of their own, and take only its base.
  {
    debugName: 'launch',
    tags: ['$initial'],
    includeDependenciesRecursively: false,
    name(id, graph) {
      if (!reaches(graph, id, 'importers', APP)) return null
      return reaches(graph, id, 'importers', AGREEMENTS) ? 'base' : 'launch'
    },
  },
  // All else that more than one page uses. Nothing that starts a document may wait for it.
  {
    debugName: 'shared',
    minShareCount: 2,
    includeDependenciesRecursively: false,
    name(id, graph) {
      const starts = [AGREEMENTS, SHELL].some((start) => reaches(graph, id, 'importers', start))
      return starts || reaches(graph, id, 'importedIds', HEAVY) ? null : 'shared'
    },
  },
]
