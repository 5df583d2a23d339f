/** The present values of an accessory, as texts. */
import { isRecord, type Row } from '@/core/server/read';

import type { Affordance, AffordanceParam } from '../api/accessories';
import { nameOfPart } from './catalog/affordance_text';

export function valueText(value: unknown) {
  if (value === null || value === undefined || value === '') return '—';
  return isRecord(value) || Array.isArray(value) ? JSON.stringify(value) : String(value);
}

export interface StateValue {
  id: string;
  label: string;
  /** With its unit. */
  shown: string;
  /** What is typed to change it on the simulator. */
  params: AffordanceParam[];
}

/** Named as the model names them, as far as it does. */
export function stateValues(state: Row, affordances: readonly Affordance[]): StateValue[] {
  return Object.entries(state).map(([id, value]) => {
    const known = affordances.find((one) => one.id === id);
    const shown = valueText(value);
    const { descript = '', data_type = '', min_value = '', max_value = '' } = known ?? {};
    return {
      id,
      label: known ? nameOfPart(known) : id,
      shown: known?.unit && shown !== '—' ? `${shown} ${known.unit}` : shown,
      params: [
        {
          id,
          label: 'Value',
          descript,
          data_type,
          min_value,
          max_value,
          required: false,
          allowed: [],
          default_value: shown === '—' ? '' : shown,
        },
      ],
    };
  });
}
