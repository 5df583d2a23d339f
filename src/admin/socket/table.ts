/** Records by key, in order of first appearance. What comes again unchanged stays the same object, and so does the list. */
export class Table<Key, Item extends object> {
  private readonly items = new Map<Key, Item>();
  private listed: readonly Item[] | undefined;

  get(key: Key) {
    return this.items.get(key);
  }

  /** Lays the fields over what is known; gives whether that changed anything. */
  put(key: Key, item: Item): boolean {
    const known = this.items.get(key);
    const fields = Object.keys(item) as (keyof Item)[];
    if (known && fields.every((field) => known[field] === item[field])) return false;
    this.items.set(key, { ...known, ...item });
    this.listed = undefined;
    return true;
  }

  clear() {
    this.items.clear();
    this.listed = undefined;
  }

  list(): readonly Item[] {
    return (this.listed ??= [...this.items.values()]);
  }
}
