import { screen } from '@testing-library/react-native';

import { show } from '@/kit/testing';

import type { VehicleRecord } from '../api/vehicles';
import { VehicleBadges } from './vehicle_badges';

test('a screen reader hears whose a badge is, and its number', async () => {
  const vehicle = { vindex: 7, tag: 'LT 7', alm: 3, medias: 5, pw: { dist: 41.6 } } as VehicleRecord;
  await show(<VehicleBadges vehicle={vehicle} />);
  const names = screen.getAllByRole('button').map((badge) => badge.props.accessibilityLabel);
  expect(names).toEqual(['Trace: LT 7 (42 km)', 'Alerts: LT 7 (3)', 'Medias: LT 7']);
});
