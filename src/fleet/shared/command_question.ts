import { use } from 'react';

import { useT, type Translate } from '@/core/i18n';
import { soon, thisAccount } from '@/core/state/soon';
import type { Agree } from '@/core/state/write';
import { msSince } from '@/core/time/since';

import { getVehicleTracking, type VehicleRecord } from '../api/vehicles';
import { speedText } from './readings';
import { OLD_AFTER } from './stale_notice';
import { FleetContext } from './vehicle_provider';
import { statusWord } from './vehicle_status';
import { parseTagCamera } from './vehicle_tag';

/** Whoever stops a thief can't wait for long to hear whether the vehicle moves. */
export const PATIENCE = 5000;

/** What the vehicle does at the moment, undefined where that isn't known. */
export const stateOf = (vehicle: VehicleRecord | undefined, readAt: number) =>
  vehicle && msSince(readAt) < OLD_AFTER ? statusWord(vehicle) : undefined;

/**
 * What is asked before a command: whom it goes to, and what that vehicle does at the moment, stand above the question.
 * `readAt` says from when the vehicle's record is, in ms: an old one says nothing of the moment.
 */
export function commandQuestion(
  t: Translate,
  tag: string,
  question: string,
  vehicle: VehicleRecord | undefined,
  readAt: number,
) {
  const state = stateOf(vehicle, readAt);
  const speed = state === 'Moving' ? ` · ${speedText(vehicle?.spe)} km/h` : '';
  return [parseTagCamera(tag).label, state && t(state) + speed, question].filter(Boolean).join('\n');
}

/** The same for a screen that follows no vehicle itself: the live list says what it does. */
export function useCommandQuestion(vindex: number, tag: string) {
  const t = useT();
  const store = use(FleetContext);
  return (question: string) => {
    const fleet = store?.getState();
    return commandQuestion(t, tag, question, fleet?.getVehicle(vindex), fleet?.lastFetchAt ?? 0);
  };
}

/**
 * For the write that stops an engine: a vehicle that has driven off while its question stood open is asked about once more.
 * `isTold` says whether the question told already that it moves.
 */
export function useStopping(vindex: number, tag: string) {
  const t = useT();
  const store = use(FleetContext);
  const listed = () => store?.getState().getVehicle(vindex);
  const moves = () => stateOf(listed(), store?.getState().lastFetchAt ?? 0) === 'Moving';
  return <Result>(question: string, stop: () => Promise<Result>, isTold = moves()) =>
    async (agree: Agree) => {
      const stays = thisAccount();
      if (!isTold) {
        // The list may be half a minute old.
        const now = await soon(getVehicleTracking(vindex), PATIENCE);
        isTold = true;
        if (now ? statusWord(now) === 'Moving' : moves()) {
          const text = commandQuestion(t, tag, question, now ?? listed(), Date.now());
          await agree({ title: t('Confirm'), text, accept: 'OK', danger: true });
        }
      }
      stays();
      return stop();
    };
}
