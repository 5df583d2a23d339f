import { report } from '../report';

export type Listener<News extends unknown[]> = (...news: News) => void;

/** Who follows something. One that fails keeps the news from nobody else, and is reported. */
export class Listeners<News extends unknown[]> {
  private readonly all = new Set<Listener<News>>();

  /** `name` says in the report what is followed. */
  constructor(private readonly name: string) {}

  /** Gives the function that removes it. */
  readonly add = (listener: Listener<News>) => {
    this.all.add(listener);
    return () => void this.all.delete(listener);
  };

  /** As `add`, and calls it at once with what holds now. */
  addWith(listener: Listener<News>, ...now: News) {
    const remove = this.add(listener);
    this.call(listener, now);
    return remove;
  }

  tell(...news: News) {
    for (const listener of [...this.all]) if (this.all.has(listener)) this.call(listener, news);
  }

  clear() {
    this.all.clear();
  }

  private call(listener: Listener<News>, news: News) {
    try {
      listener(...news);
    } catch (failure) {
      report(`${this.name} listener`, failure);
    }
  }
}
