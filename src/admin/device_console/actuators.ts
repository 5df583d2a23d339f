import type { Called, TextKey } from '@/core/i18n';
import type { GlyphName } from '@/core/theme/icon';

import { adminSocket } from '../socket/admin_socket';
import { ENGINE_OFF } from '../socket/commands';

/** The name is what the tracker itself calls it. */
type Actuator = Called & {
  glyph: GlyphName;
  /** The unified command that the tracker must know. */
  needs?: string;
  /** Why the user is asked first. */
  danger?: TextKey;
  cutsEngine?: boolean;
  run: (vindex: number) => void;
};

const unified = (cmd: string, params?: string) => ({
  needs: cmd,
  run: (vindex: number) => adminSocket.sendUcm(cmd, vindex, params),
});

const outputs = (state: 'ON' | 'OFF') =>
  [1, 2, 3, 4].map((n): Actuator => ({
    name: `OUT${n} ${state}`,
    glyph: 'flash',
    ...unified('OUTPUT_SET', `n=${n};state=${state === 'ON' ? 1 : 0}`),
  }));

export const ACTUATORS: readonly { title: TextKey; actions: readonly Actuator[] }[] = [
  {
    title: 'Position & device',
    actions: [
      { label: 'Locate', glyph: 'location', run: adminSocket.locate },
      { name: 'STATUS', glyph: 'dashboard', ...unified('STATUS') },
      { name: 'VERSION', glyph: 'modem', ...unified('VERSION') },
      { name: 'INFO', glyph: 'info1', run: adminSocket.deviceInfo },
      { label: 'Reboot', glyph: 'cycle', danger: 'Confirm this command?', run: adminSocket.rebootDevice },
    ],
  },
  {
    title: 'Engine & immobilizer',
    actions: [
      {
        label: 'Engine OFF',
        glyph: 'power',
        cutsEngine: true,
        ...unified(ENGINE_OFF, 'confirm=yes'),
      },
      { label: 'Engine ON', glyph: 'engine', ...unified('ENGINE_ON') },
      { label: 'Door lock', glyph: 'lock', ...unified('DOOR_LOCK') },
      { label: 'Door unlock', glyph: 'lock-open', ...unified('DOOR_UNLOCK') },
    ],
  },
  {
    title: 'Outputs & buzzer',
    actions: [
      ...outputs('ON'),
      ...outputs('OFF'),
      { label: 'Buzzer ON', glyph: 'volume-high', ...unified('SIREN_ON') },
      { label: 'Buzzer OFF', glyph: 'volume-mute2', ...unified('SIREN_OFF') },
    ],
  },
];
