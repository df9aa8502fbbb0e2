// Ticked rows, or their ids, in the order in which they were ticked. The id decides, since a reload brings new records.
import type { Numeric } from '@/api'

type Entry = string | { id: Numeric }

const idOf = (entry: Entry) => (typeof entry === 'string' ? entry : String(entry.id))

export const holds = (selection: Entry[], entry: Entry) => selection.some((other) => idOf(other) === idOf(entry))

export const holdsAll = (selection: Entry[], all: Entry[]) =>
  all.length > 0 && all.every((entry) => holds(selection, entry))

export const without = <T extends Entry>(selection: T[], gone: Entry[]) =>
  selection.filter((entry) => !holds(gone, entry))

export const toggled = <T extends Entry>(selection: T[], entry: T) =>
  holds(selection, entry) ? without(selection, [entry]) : [...selection, entry]
