import { TONES } from '@/core/theme/tones';

/** How a shipment stands; the labels are texts for `t`. */
export const STATES = {
  inTransit: { label: 'In transit', color: TONES.blue },
  arrived: { label: 'Arrived', color: TONES.darkGreen },
};

export const stateOf = ({ arrived }: { arrived: boolean }) => (arrived ? 'arrived' : 'inTransit');
