/** What the whole platform shares, and so has names that nobody else may give again. */
import { refused, type Context } from '../../context';
import { DONE } from '../messaging/records';

interface Named {
  id: number;
  name: string;
}

export const isTaken = ({ params }: Context, all: readonly Named[]) =>
  all.some(({ id, name }) => id !== Number(params.id) && name.toLowerCase() === params.name?.trim().toLowerCase());

export function removeUnused<One extends Named>(all: One[], one: One, isUsed: boolean) {
  if (isUsed) return refused('_REC_IN_USE_');
  all.splice(all.indexOf(one), 1);
  return DONE;
}
