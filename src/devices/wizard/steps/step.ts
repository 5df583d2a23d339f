import type { Choices } from '@/core/state/choices';

import type { TankModel } from '../../api/trackers/device_config';
import type { DeviceType } from '../../api/trackers/profiles';
import type { Setup } from '../setup';

export interface StepProps {
  setup: Setup;
  types: Choices<DeviceType>;
  tanks: Choices<TankModel>;
}

/** The browser and the phone would fill in the password of whoever is signed in. */
export const MASKED = { secure: true, autoComplete: 'new-password', importantForAutofill: 'no' } as const;
