import type { Fleet, World } from './world';

/**
 * An area's data, one set for each account. It is made when first asked for and then changed in place:
 *
 *     const notesOf = perAccount(({ world }) => [{ id: 1, text: 'Renew the insurance', at: world.began - DAY }]);
 *     export const answers: Answers = { 'plug/Notes/list': ({ fleet }) => ({ rows: notesOf(fleet) }) };
 *
 * `make` gets no request, so that the data is the same whoever asks first, and whenever. A new world starts afresh.
 */
export const perAccount = <T>(make: (fleet: Fleet) => T) => keptFor(make);

/** The same for what all accounts share, or what is needed before anybody is signed in. */
export const perWorld = <T>(make: (world: World) => T) => keptFor(make);

function keptFor<Owner extends object, T>(make: (owner: Owner) => T): (owner: Owner) => T {
  const kept = new WeakMap<Owner, T>();
  return (owner) => {
    if (!kept.has(owner)) kept.set(owner, make(owner));
    return kept.get(owner) as T;
  };
}
