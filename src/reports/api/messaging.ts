/** What the calls of mailing lists, mail reports, alert rules, broadcasts and SMS share. */
import { splitList } from '@/core/server/form_calls';

/** How the forms take a switch, which they list as 1 or 0. */
export const switchText = (value: number | undefined) => (value === 1 ? 'on' : '0');

/** Ids or alarm codes as one text, with a comma after each: "3,5,". */
export const joinIdList = (ids: readonly (number | string)[]) => ids.map((id) => `${id},`).join('');

export const parseIdList = (joined?: string) =>
  splitList(joined)
    .map(Number)
    .filter((id) => Number.isFinite(id) && id > 0);
