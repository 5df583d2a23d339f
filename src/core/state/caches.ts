type Clear = () => unknown;

const caches = new Set<Clear>();

/**
 * For whatever is kept without the account in its key: the session runs every registered function when another account
 * or sub-user is signed in. Gives the function that takes the registration back.
 */
export function registerCache(clear: Clear): () => void {
  caches.add(clear);
  return () => void caches.delete(clear);
}

/** Completes when every cache is done, whether or not one of them failed. */
export async function clearAllCaches(): Promise<void> {
  await Promise.allSettled([...caches].map(async (clear) => clear()));
}
