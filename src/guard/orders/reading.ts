import type { GuardInstruction } from '../api/records';

export const unreadFirst = (orders: readonly GuardInstruction[]) => [
  ...orders.filter(({ acknowledged }) => !acknowledged),
  ...orders.filter(({ acknowledged }) => acknowledged),
];

/** The id of the first order still to be read, but for the one that is being confirmed. */
export const nextUnread = (orders: readonly GuardInstruction[], confirmed?: string) =>
  orders.find(({ id, acknowledged }) => !acknowledged && id !== confirmed)?.id;
