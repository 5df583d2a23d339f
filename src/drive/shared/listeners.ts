export type Listener<T> = (value: T) => void;

/** Who follows a service of the drive. One that fails must not keep the news from the others, nor stop the service. */
export class Listeners<T> {
  private readonly all = new Set<Listener<T>>();

  /** Gives the function that removes it. */
  add(listener: Listener<T>) {
    this.all.add(listener);
    return () => void this.all.delete(listener);
  }

  /** As `add`, and calls it at once with what holds now. */
  addWith(value: T, listener: Listener<T>) {
    const remove = this.add(listener);
    call(listener, value);
    return remove;
  }

  tell(value: T) {
    for (const listener of [...this.all]) call(listener, value);
  }
}

function call<T>(listener: Listener<T>, value: T) {
  try {
    listener(value);
  } catch {
    // Its own matter.
  }
}
