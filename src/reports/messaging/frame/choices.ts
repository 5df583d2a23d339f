/** What the forms of messaging choose from. */
import { useLoad } from '@/core/state/load';
import { getVehiclesTree, type VehicleTreeNode } from '@/fleet/api/vehicles';

import { listMailingLists } from '../../api/mailing_lists';
import type { MultiOption } from '../../shared/multi_picker';

export interface Choices<Option> {
  options: readonly Option[];
  /** Reads them again if they could not be read. */
  retry(): void;
}

/** Read once for a screen. A failure is not told: a form works without them, and shows what it holds by its id. */
export function useChoices<Option>(load: () => Promise<Option[]>): Choices<Option> {
  const { data, failed, reading, reloadQuietly } = useLoad('choices', load);
  return { options: data ?? NONE, retry: () => void (failed && !reading && reloadQuietly()) };
}

const NONE: readonly never[] = [];

export const nameOf = ({ id, name }: { id: number; name: string }) => name || `#${id}`;

export const listOptions = async (): Promise<MultiOption<number>[]> =>
  (await listMailingLists(false)).map((list) => ({ value: list.id, label: nameOf(list) }));

export const vehicleOptions = async () => flattenVehicles(await getVehiclesTree());

export function flattenVehicles(root: VehicleTreeNode | null): MultiOption<number>[] {
  return (root?.children ?? []).flatMap((node) =>
    node.leaf && node.oid ? { value: node.oid, label: node.text || String(node.oid) } : flattenVehicles(node),
  );
}

/** An id that no option has shows as "#12", an alarm's code as it is. */
export function labelsOf<Value extends string | number>(
  values: readonly Value[],
  options: readonly MultiOption<Value>[],
) {
  const labels = new Map(options.map(({ value, label }) => [value, label]));
  return values.map((value) => labels.get(value) || (typeof value === 'string' ? value : `#${value}`));
}
