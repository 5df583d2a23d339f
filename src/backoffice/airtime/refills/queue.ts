import { REFILL_STATUS, type AirtimeCustomer, type AirtimeRefill } from '../../api/airtime/refills';

const { PENDING, FAILED } = REFILL_STATUS;

export const FILTERS = [
  { value: 'pending', label: 'To execute', status: PENDING },
  { value: 'failed', label: 'Failed', status: FAILED },
  { value: 'all', label: 'All', status: undefined },
] as const;

export type Filter = (typeof FILTERS)[number]['value'];

export function filtered(refills: readonly AirtimeRefill[], filter: Filter) {
  const wanted = FILTERS.find(({ value }) => value === filter)?.status;
  return wanted === undefined ? refills : refills.filter(({ status }) => status === wanted);
}

export const isDone = ({ status }: AirtimeRefill) => status !== PENDING && status !== FAILED;

/** What the refills need that are not done. */
export const openAmount = (refills: readonly AirtimeRefill[]) =>
  refills.reduce((sum, refill) => (isDone(refill) ? sum : sum + refill.amount), 0);

/** Whose queue is worked on first: of several alike the first. */
export const busiest = (customers: readonly AirtimeCustomer[]) =>
  customers.reduce<AirtimeCustomer | undefined>(
    (most, one) => (most && most.total >= one.total ? most : one),
    undefined,
  );
