import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import { navigationRef } from '@/core/navigation/navigation';
import { signedIn, useDemoServer } from '@/core/testing';
import { press, show, type, wait } from '@/kit/testing';

import { clientsOf, forgetPlaces } from '../../../demo_server/world/clients';
import { InvoicesListScreen } from './invoices_list_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const Stack = createNativeStackNavigator();
const Editor = ({ route }: { route: { params?: object } }) => <Text>{JSON.stringify(route.params)}</Text>;

const CLIENT = { customerId: 700, customerName: 'Garage Essos', currency: 'XAF' };
const INVOICE = { id: 9, number: 'FAC-0012', type: 1, valid: 0, paid: 'false', payments: '250', due: '1000' };

async function open(user: 'partner' | 'demo', params?: object) {
  await server.signIn(user);
  const SignedIn = signedIn(user === 'partner' ? { accid: 50, partner: 1 } : { accid: 100 });
  await show(
    <SignedIn>
      <NavigationContainer ref={navigationRef}>
        <Stack.Navigator screenOptions={{ headerShown: false }}>
          <Stack.Screen name="InvoicesList" component={InvoicesListScreen as never} initialParams={params} />
          <Stack.Screen name="InvoiceEdit" component={Editor as never} />
        </Stack.Navigator>
      </NavigationContainer>
    </SignedIn>,
  );
  await wait(500);
}

const lists = () => server.asked('Invoices/list').map(({ params }) => params.id);

test('a customer sees his own documents, whatever the route says, and nothing that writes', async () => {
  server.reply('Invoices/list', { rows: [INVOICE, { ...INVOICE, id: 8, number: 'FAC-0011', valid: 1 }] });
  await open('demo', CLIENT);
  expect(new Set(lists())).toEqual(new Set(['100']));
  expect(screen.queryByText(/Garage Essos/)).toBeNull();
  expect(screen.queryByRole('button', { name: /^(Add|Account actions|Actions: FAC-0012)$/ })).toBeNull();
  await press('Actions: FAC-0011');
  expect(screen.getAllByRole('button', { name: /^(PDF|Slip|Rollback|Delete): / })).toHaveLength(2);
});

test('without a customer nothing is asked for, and no sum shows', async () => {
  await open('partner');
  expect(lists()).toEqual([]);
  expect(screen.getByText('Select a customer')).toBeTruthy();
  expect(screen.queryByText('Outstanding')).toBeNull();
});

test('an invoice is validated once, and then offers what a validated one does', async () => {
  server.reply('Invoices/list', { rows: [INVOICE] });
  server.reply('InvoiceEdit/list', { rows: [INVOICE] });
  server.reply('Invoices/validate', '1250.5');
  await open('partner', CLIENT);
  type('Search invoice...', ' fac ');
  const read = lists().length;
  server.hold('Invoices/list');
  await press('Actions: FAC-0012', 'Validate: FAC-0012', 'Validate');
  expect(server.asked('Invoices/validate')).toMatchObject([{ params: { id: '9', store_family: 'invoices' } }]);
  expect(lists()).toHaveLength(read + 1);
  expect(screen.getByText('750 to pay')).toBeTruthy();
  await press('Actions: FAC-0012');
  expect(screen.getByRole('button', { name: 'Rollback: FAC-0012' })).toBeTruthy();
});

test('a new invoice begins with the terms of its customer, and not at all while they are unknown', async () => {
  server.reply('Invoices/list', { rows: [] });
  server.reply('Customers/list', { success: false, msg: 'Try later' });
  await open('partner', CLIENT);
  await press('Add');
  expect(screen.getByText('Try later')).toBeTruthy();
  expect(screen.queryByText(/"type":1/)).toBeNull();
  const row = { id: '700', vat: '0.1925', vat_reg: 'M01', mobile: '677', email: 'a@b.cm', currency: 'XOF' };
  server.reply('Customers/list', { rows: [{ id: 7 }, row], totalCount: 2 });
  await press('OK', 'Add');
  expect(server.asked('Customers/list').at(-1)?.params).toMatchObject({ query: 'Garage Essos' });
  expect(JSON.parse(screen.getByText(/"type":1/).props.children as string)).toEqual({
    customerId: 700,
    customerName: 'Garage Essos',
    type: 1,
    vat: 0.1925,
    vat_reg: 'M01',
    unit: 'XOF',
    phone: '677',
    email: 'a@b.cm',
  });
});

test('a customer gets no invoice without his VAT, however many share his name, and whatever he is called by now', async () => {
  const { world } = server.demo;
  const clients = clientsOf(world);
  const other = clients.find(({ partner }) => partner === 50)!;
  const company = 'Garage Essos';
  // By their names he comes after all of them.
  const shared = Array.from({ length: 1100 }, (_, at) => ({ ...other, id: 90_000 + at, company, vat: 0 }));
  clients.push(...shared, { ...other, id: 700, company: `${company} Z`, vat: 0.1925 });
  forgetPlaces(world);
  await open('partner', CLIENT);
  await press('Add');
  expect(screen.getByText(/"vat":0.1925/)).toBeTruthy();
  screen.unmount();

  await open('partner', { ...CLIENT, customerName: 'Essos Motors' });
  await press('Add');
  expect(screen.getByText(/"vat":0.1925/)).toBeTruthy();
  screen.unmount();

  clients.pop();
  await open('partner', CLIENT);
  await press('Add');
  expect(screen.getByText('This record does not exist any more.')).toBeTruthy();
  expect(screen.queryByText(/"type":1/)).toBeNull();
});

test('what a customer owes is summed over all his documents', async () => {
  const rows = Array.from({ length: 1100 }, (_, at) => ({ ...INVOICE, id: 2000 - at, valid: 1, payments: 0, due: 1 }));
  for (const start of [0, 500, 1000])
    server.reply(({ params }) => params.plug === 'Invoices' && params.start === String(start), {
      rows: rows.slice(start, start + 500),
    });
  const release = server.hold(({ params }) => params.start === '1000');
  await open('partner', CLIENT);
  expect(screen.getByLabelText(/^Total due: 1.000\+$/)).toBeTruthy();
  expect(screen.queryByText('Payment rate')).toBeNull();
  release();
  await wait(100);
  expect(screen.getByLabelText(/^Total due: 1.100$/)).toBeTruthy();
  expect(screen.getByText('Garage Essos · 1100/1100')).toBeTruthy();
});

test('a link names the customer by his id alone: his documents tell the name by which he is found', async () => {
  server.reply('Invoices/list', { rows: [{ ...INVOICE, customer_name: 'Garage Essos' }] });
  server.reply(({ params }) => params.query === 'Garage Essos', {
    rows: [{ id: 700, cmpname: 'Garage Essos', vat: 0.1925, currency: 'XOF' }],
  });
  await open('partner', { customerId: 700 });
  expect(screen.getByText('Garage Essos · 1/1')).toBeTruthy();
  await press('Add');
  expect(JSON.parse(screen.getByText(/"type":1/).props.children as string)).toMatchObject({
    customerId: 700,
    customerName: 'Garage Essos',
    vat: 0.1925,
    unit: 'XOF',
  });
});

test.each([
  ['recalc', 'Recalc balance', '1250.5', /^Balance recalculated. 1.250,5$/],
  ['recalc', 'Recalc balance', 'false', 'Recalc not allowed at this time'],
  ['flash', 'Reset account', 1, 'Account reset.'],
  ['flash', 'Reset account', 0, 'Reset not allowed at this time'],
  ['flash', 'Reset account', 2, 'Failed'],
])('%s: the server answers "%s" with %p', async (task, name, reply, told) => {
  server.reply('Invoices/list', { rows: [] });
  server.reply(`Invoices/${task}`, reply);
  await open('partner', CLIENT);
  await press('Account actions', new RegExp(`^${name}`));
  if (task === 'flash') await press(name);
  expect(screen.getByText(told)).toBeTruthy();
  expect(screen.queryByText('Account actions')).toBeNull();
});
