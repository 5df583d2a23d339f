import { screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { asRoute, button, press, show, type, wait } from '@/kit/testing';

import { createShipping, pageOfShipping } from '../api/shipping';
import { ShippingDetailScreen } from './shipping_detail_screen';
import { ShippingListScreen } from './shipping_list_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const SHIPMENT = {
  id: '7',
  number: 'EXP-7',
  bookingno: null,
  containerno: 'ABCU 123',
  vindex: '101',
  geoid: '12',
  geoname: 'Port',
  distance: '12.5',
  estimation: 2,
  originator: 'Penda',
  lat: '4.05',
  lng: '9.7',
  status: 1,
};

async function open(shipment?: object) {
  await server.signIn();
  if (shipment) server.reply('Shipping/list', { rows: [{ id: 8 }, { ...SHIPMENT, ...shipment }] });
  await show(shipment ? asRoute(ShippingDetailScreen, { id: 7 }) : asRoute(ShippingListScreen));
  await wait(500);
}

test('the search narrows the list and leaves the counts of its kinds', async () => {
  const row = (id: number, status: unknown, more: object = {}) => ({ id, number: `EXP-${id}`, status, ...more });
  server.reply('Shipping/list', {
    rows: [row(1, 0), row(2, '0'), row(3, 1, { containerno: 'ABCU 123' }), row(4, null), row(5, '')],
  });
  await open();
  type('Search by N°, container...', ' abc ');
  await wait(500);
  expect(screen.getByText('1/5')).toBeTruthy();
  expect(button(/^EXP-3/)).toBeTruthy();
  expect(screen.getByRole('radio', { name: /In transit.*3/ })).toBeTruthy();
  expect(screen.getByRole('radio', { name: /Arrived.*2/ })).toBeTruthy();
});

test('a delivery sends the record back as it is by then, and leaves the status to the server', async () => {
  await open({});
  server.reply('Shipping/list', { rows: [{ ...SHIPMENT, containerno: 'MSKU 456' }] });
  await press('Mark as delivered');
  expect(screen.getByText('Confirm delivery of EXP-7?')).toBeTruthy();
  server.reply('ShippingEdit/update', { success: 1 });
  await press('Confirm');
  const [{ params = {} } = {}] = server.asked('ShippingEdit/update');
  expect(params).toMatchObject({
    id: '7',
    vindex: '101',
    bookingno: '',
    containerno: 'MSKU 456',
    geoid: '12',
    distance: '12.5',
    estimation: '2',
  });
  expect(Object.keys(params).filter((name) => ['status', 'date', 'lat', 'geoname'].includes(name))).toEqual([]);
  expect(screen.getByText(/^Saved\. Status will refresh/)).toBeTruthy();
});

test('a delivery whose answer hangs is not sent again half a minute later, with the record as it was', async () => {
  await open({});
  server.hold('ShippingEdit/update');
  await press('Mark as delivered', 'Confirm');
  await wait(70_000);
  expect(server.asked('ShippingEdit/update')).toHaveLength(1);
  expect(screen.getByText(/it may have been done/)).toBeTruthy();
});

test.each([
  [{ success: false, msg: 'Customs hold it' }, 'Customs hold it'],
  [{}, 'Delete failed.'],
])('a deletion answered with %j is told as "%s" and keeps the shipment open', async (reply, told) => {
  await open({});
  server.reply('Shipping/delete', reply);
  await press('Delete', 'Delete');
  expect(screen.getByText(told)).toBeTruthy();
  await press('OK');
  expect(screen.getByText('ABCU 123')).toBeTruthy();
});

test('one that arrived, without a position or a vehicle, offers only what can be done with it', async () => {
  await open({ status: 0, lat: 0, vindex: null, estimation: null });
  expect(screen.getByText('No GPS position yet.')).toBeTruthy();
  expect(screen.queryByText(/Mark as delivered|View vehicle|Estimation/)).toBeNull();
});

test('a new shipment is on its way', async () => {
  await server.signIn();
  const newest = async () => (await pageOfShipping({ start: 0, limit: 1 })).rows;
  const [last] = await newest();
  await createShipping({ ...last!, number: 'EXP-NEW' });
  const { vindex, distance } = last!;
  expect(await newest()).toMatchObject([{ number: 'EXP-NEW', arrived: false, vindex, distance }]);
});
