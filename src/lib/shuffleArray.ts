/** Shuffles the list in place (Fisher–Yates) and returns it. The order is not random enough for secrets. */
export function shuffleArray<Item>(list: Item[]): Item[] {
  for (let i = list.length - 1; i > 0; i--) {
    const j = Math.floor(Math.random() * (i + 1));
    [list[i], list[j]] = [list[j] as Item, list[i] as Item];
  }
  return list;
}
