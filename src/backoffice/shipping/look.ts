import { TONES } from '@/core/theme/tones';

import type { Shipment } from '../api/shipping';

/** How a shipment stands. */
export const STATES = {
  inTransit: { label: 'In transit', color: TONES.blue },
  arrived: { label: 'Arrived', color: TONES.darkGreen },
} as const;

export const stateOf = ({ arrived }: Shipment) => (arrived ? 'arrived' : 'inTransit');

/** What a shipment is called, on its page and in questions about it. */
export const nameOf = ({ id, number }: Shipment) => number || `#${id}`;
