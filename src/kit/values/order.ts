let collator: Intl.Collator | undefined;

/** For `sort`: names in the user's order. `localeCompare` would have a phone make a collator for every pair. */
export const compareNames = (one: string, other: string) => (collator ??= new Intl.Collator()).compare(one, other);
