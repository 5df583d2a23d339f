/** How screens that work on one vehicle, or on all of them, have it chosen. */
import { useState } from 'react';

import { useT } from '@/core/i18n';
import { useLoad } from '@/core/state/load';
import { vehicleOptions, type VehicleOption } from '@/fleet/shared/vehicle_options';
import { PickerButton, PickerSheet } from '@/kit';

import { listIotVehicles } from '../api/accessories';
import { listInstallerVehicles } from '../api/installer';
import { getIotClientId, useIotScope } from '../api/scope';
import { IOT_GLYPHS } from '../kit';
import { useScopeKey } from './scope_key';

export const optionOf = (vindex: number, tag: string): VehicleOption => ({
  value: vindex,
  name: tag || `#${vindex}`,
});

export const iotVehicleOptions = async () => (await listIotVehicles()).map(({ oid, tag }) => optionOf(oid, tag));

/** The vehicles that can be set up: the chosen client's, else the account's own. */
export async function loadSelectableVehicles(): Promise<VehicleOption[]> {
  const client = getIotClientId();
  const known = client
    ? listInstallerVehicles(client).then((vehicles) => vehicles.map(({ vindex, tag }) => optionOf(vindex, tag)))
    : vehicleOptions();
  return known.catch(iotVehicleOptions);
}

export interface VehicleChoice {
  /** 0 for none or for all; undefined while it is not known whether the client chosen now has it. */
  vindex: number | undefined;
  choose: (vindex: number) => void;
  options: readonly VehicleOption[];
  /** Its name; "" for 0, and until the client chosen now is known to have it. */
  name: string;
  /** Reads the options again if they could not be read. */
  retry: () => void;
}

/**
 * The vehicle that a screen works on. After a change of client it stays chosen only if that client has it too, so that
 * nothing is read or saved for one account's vehicle under the other's name.
 */
export function useVehicleChoice(
  load: () => Promise<VehicleOption[]>,
  given: { vindex?: number; tag?: string } = {},
): VehicleChoice {
  const scope = useIotScope()?.id;
  const { data, failed, reading, reloadQuietly } = useLoad(useScopeKey('vehicles'), load, { once: true });
  const options = data ?? [];
  const [choice, setChoice] = useState({ vindex: Number(given.vindex) || 0, tag: given.tag, scope });
  const isFor = choice.scope === undefined || choice.scope === scope;
  if (scope !== undefined && choice.scope !== scope) {
    if (isFor) setChoice({ ...choice, scope });
    else if (data || failed) {
      const isTheirs = options.some(({ value }) => value === choice.vindex);
      setChoice({ vindex: isTheirs ? choice.vindex : 0, tag: undefined, scope });
    }
  }
  const { vindex, tag } = choice;
  const listed = options.find(({ value }) => value === vindex)?.name;
  return {
    vindex: scope !== undefined && isFor ? vindex : undefined,
    choose: (next) => setChoice({ vindex: next, tag: undefined, scope }),
    options,
    name: vindex && isFor ? tag || listed || `#${vindex}` : '',
    retry: () => void (failed && !reading && reloadQuietly()),
  };
}

interface VehicleButtonProps {
  of: VehicleChoice;
  /** What 0 stands for: "All vehicles", which is then offered, or "Pick a vehicle", which is not. Shown as given. */
  none: string;
  offersNone?: boolean;
}

/** Names the chosen vehicle, and opens the list of all. */
export function VehicleButton({ of, none, offersNone }: VehicleButtonProps) {
  const t = useT();
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <PickerButton
        name={t('Vehicle')}
        title={of.name || none}
        glyph={IOT_GLYPHS.vehicle}
        onPress={() => {
          of.retry();
          setOpen(true);
        }}
      />
      <PickerSheet
        visible={isOpen}
        title={t('Vehicle')}
        options={offersNone ? [{ value: 0, name: none }, ...of.options] : of.options}
        value={of.vindex}
        onSelect={of.choose}
        onClose={() => setOpen(false)}
        searchable
      />
    </>
  );
}
