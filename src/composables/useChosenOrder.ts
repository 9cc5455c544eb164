/**
 * For lists of uploads: puts each stored file where it was chosen, so that one that is sent again after a failure
 * doesn't move behind those that were chosen after it. `turn` rises with every chosen file.
 */
export function useChosenOrder<Item>(urlOf: (item: Item) => string) {
  const turns = new Map<string, number>()

  return function place(list: Item[], item: Item, turn: number): Item[] {
    turns.set(urlOf(item), turn)
    const next = list.findIndex(each => (turns.get(urlOf(each)) ?? -1) > turn)
    return next < 0 ? [...list, item] : list.toSpliced(next, 0, item)
  }
}
