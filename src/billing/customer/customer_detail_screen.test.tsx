import { screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { asRoute, press, show, wait } from '@/kit/testing';
import { device } from '@/platform/device/index.fake';

import { CustomerDetailScreen } from './customer_detail_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

async function open(params: object) {
  await server.signIn('partner');
  await show(asRoute(CustomerDetailScreen, params));
  await wait(500);
}

test('what is not known of a customer is no 0, and his papers can be reached all the same', async () => {
  server.reply('Customers/list', { success: false });
  await open({ customerId: 7, customerName: 'Garage Essos', currency: 'XAF' });
  expect(screen.getByRole('header', { name: 'Garage Essos' })).toBeTruthy();
  expect(screen.getByLabelText('Balance XAF: —')).toBeTruthy();
  expect(screen.getByRole('button', { name: 'Invoices' })).toBeTruthy();
  const row = {
    id: 7,
    acctype: 1,
    cmpname: 'Essos SARL',
    balance: '1200.4',
    email: 'a?cc=x@b.cm',
    packageid: 0,
    active: 0,
    tovalid: 2,
    isnew: 3,
  };
  server.reply('Customers/list', { rows: [{ id: 70, name: 'Other' }, row] });
  await press('Retry');
  expect(server.asked('Customers/list').at(-1)?.params).toMatchObject({ query: 'Garage Essos' });
  expect(screen.getByRole('header', { name: 'Essos SARL' })).toBeTruthy();
  expect(screen.getByLabelText(/^Balance XAF: 1.200[.,]40$/)).toBeTruthy();
  for (const mark of ['2 to validate', 'New invoices', 'No package', 'Disabled']) {
    expect(screen.getByText(mark)).toBeTruthy();
  }
  await press('a?cc=x@b.cm');
  expect(device.opened).toEqual(['mailto:a%3Fcc%3Dx@b.cm']);
});
