import { readDate } from '@/core/time/days';

/** A deadline is the day that is written, in whatever zone the time behind it may be. */
export const dayOf = (expire: string) => readDate(expire.slice(0, 10));
