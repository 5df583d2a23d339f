/*
 * Drives the account list, the editor and the settings of customers as a user would, against a
 * demo server. A test sets the server's replies, opens a screen as some user, presses and types,
 * and then looks at the screen and at the parameters of the last request. A reply that is set
 * again halfway through stands for a colleague's change, so the order of replies and presses is
 * part of what is tested. Much of it is about saving: what was not touched must survive.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import type { ComponentType } from 'react';

import { signedIn, useDemoServer } from '@/core/testing';
import { addDays, formatDate } from '@/core/time/days';
import { fmtDay } from '@/kit';
import { asRoute, press, show, type, wait } from '@/kit/testing';
import { dateTimePicker } from '@/platform/date_time_picker/index.fake';

import type { DemoRequest } from '../../../demo_server/types';
import { CustomerAccountEditScreen } from './editor/customer_account_edit_screen';
import { CustomerAccountsScreen } from './list/customer_accounts_screen';
import { CustomerAccountSettingsScreen } from './settings/customer_account_settings_screen';

/**
 * Shared by the whole file; the helpers below read its log of requests.
 */
const server = useDemoServer();
// The waits below are in fake time, so 20 seconds of them cost next to nothing.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/** The invoices have a plug-in of the same name. */
const asked = (task: string) => (request: DemoRequest) =>
  request.params.package === 'customers' && request.params.task === task;
/**
 * Parameters of the latest request for a task, or undefined if there was none. They are compared
 * as texts: a reply's 12.5 or 1 is expected back as '12.5' or '1'.
 */
const sent = (task: string) => server.asked(asked(task)).at(-1)?.params;

/**
 * Signs in first, since the screens depend on who the user is, and then waits for the first load
 * to arrive. Replies that the first load needs must be set before this is called.
 */
async function open(Screen: ComponentType<never>, params?: object, user = 'admin') {
  const { accid, subid } = await server.signIn(user);
  const SignedIn = signedIn({ accid: Number(accid), subid: Number(subid) });
  await show(<SignedIn>{asRoute(Screen, params)}</SignedIn>);
  await wait(500);
}

/**
 * The Save button stands for the form: it is missing once the editor has closed, and also where no
 * form was offered.
 */
const isOpen = () => screen.queryByRole('button', { name: 'Save' }) !== null;

/**
 * The two rows differ on purpose: the first writes its numbers as texts, the second as numbers,
 * and the second lacks a company name and a mobile number. The list has to take both.
 */
const LISTED = [
  {
    id: '7',
    acctype: '1',
    cmpname: 'Depot',
    name: 'Awa',
    mobile: '+237 6',
    balance: '12500',
    is_expire: 1,
    expire: '2031-01-05',
    active: 1,
  },
  { id: 8, name: 'Jean', mobile: '', email: 'jean@mail.example', balance: -300, active: 0, locked: 1 },
];

describe('the list', () => {
  // Claims 900 accounts while sending two, as a first page would.
  const rows = () => server.reply(asked('list'), { rows: LISTED, totalCount: 900 });

  test('asks by type, state and partner, and shows what it got of how many', async () => {
    rows();
    await open(CustomerAccountsScreen);
    // What goes out before anything is chosen: '2' goes with the status "All", and '-1' with "All
    // partners".
    expect(sent('list')).toMatchObject({
      acctype: '2',
      enabled: '2',
      partner: '-1',
      query: '',
      start: '0',
      limit: '300',
      sort: 'cmpname',
      dir: 'ASC',
    });
    // Rows received, then the server's total.
    expect(screen.getByText('2/900')).toBeTruthy();
    // Jean's mobile is empty, and his email has to appear.
    expect(screen.getByText('jean@mail.example')).toBeTruthy();
    await press('Status: All');
    fireEvent.press(screen.getByRole('radio', { name: 'Locked' }));
    await wait(500);
    await press('Partner: All partners');
    fireEvent.press(screen.getByRole('radio', { name: 'Levant Partners' }));
    await wait(500);
    // Both choices are in the last request, so choosing a partner has not reset the status.
    expect(sent('list')).toMatchObject({ enabled: '3', partner: '50' });
  });

  // A partner may do all but delete; the last user gets no actions and, as the early return
  // checks, no list either.
  test.each([
    ['admin', ['Deadline', 'Setup', 'Delete']],
    ['technicien', ['Deadline', 'Setup', 'Delete']],
    ['partner', ['Deadline', 'Setup']],
    ['comptable', []],
  ])('%s may do to an account: %s', async (user, actions) => {
    rows();
    await open(CustomerAccountsScreen, undefined, user);
    expect(screen.queryByRole('button', { name: 'Add' }) !== null).toBe(actions.length > 0);
    // For this user the card itself must be missing, so there is no menu to open.
    if (!actions.length) return expect(screen.queryByRole('button', { name: /Depot/ })).toBeNull();
    await press('Actions: Depot, Awa');
    const offered = screen.getAllByRole('button', { name: /: Depot, Awa$/ }).map((one) => one.props.accessibilityLabel);
    // The pattern also matches the button that opened the menu, hence the filter. Comparing whole
    // lists checks the order too, and that nothing more is offered.
    expect(offered.filter((label) => !label.startsWith('Actions'))).toEqual(
      actions.map((label) => `${label}: Depot, Awa`),
    );
  });

  test('a deadline begins with the present one, and an earlier day than the server’s is asked about', async () => {
    rows();
    await open(CustomerAccountsScreen);
    // Goes the whole way through the menu each time, because the picker is gone after a choice or
    // a dismissal.
    const choose = async (day: Date) => {
      await press('Actions: Depot, Awa', 'Deadline: Depot, Awa');
      await act(async () => dateTimePicker.choose(day));
      await wait(500);
    };
    await press('Actions: Depot, Awa', 'Deadline: Depot, Awa');
    // The picker starts at the listed deadline, and tomorrow is the earliest day it offers.
    expect(formatDate(dateTimePicker.asked!.value)).toBe('2031-01-05');
    expect(formatDate(dateTimePicker.asked!.earliest!)).toBe(formatDate(addDays(new Date(), 1)));
    await act(async () => dateTimePicker.dismiss());

    // A colleague has given another year meanwhile.
    server.reply(asked('get'), { rows: [{ is_expire: '1', expire: '2032-01-05 00:00:00' }] });
    server.reply(asked('extend_deadline'), { success: true });
    // Later than the deadline in the list, but earlier than the one the server has by now, so the
    // question shows that the fresh value counts. Half past midnight also catches a detour through
    // UTC: one hour east of it, 30 June 00:30 would become 29 June.
    await choose(new Date(2031, 5, 30, 0, 30));
    expect(screen.getByText(`${fmtDay('2032-01-05')} → ${fmtDay('2031-06-30')}`)).toBeTruthy();
    await press('Cancel');
    expect(sent('extend_deadline')).toBeUndefined();
    // Later than the server's deadline, so it is sent without a question.
    await choose(new Date(2032, 5, 30));
    expect(sent('extend_deadline')).toMatchObject({ id: '7', expire: '2032-06-30' });

    // An account without a deadline would get one, which cuts its time short as well; hence the
    // Confirm.
    server.reply(asked('get'), { rows: [{ is_expire: 0 }] });
    await choose(new Date(2031, 5, 30));
    await press('Confirm');
    expect(sent('extend_deadline')).toMatchObject({ id: '7', expire: '2031-06-30' });
  });

  test('a refused deletion keeps the account and says why', async () => {
    rows();
    await open(CustomerAccountsScreen);
    // The refusal is a bare text instead of an object, and must still count as a failure.
    server.reply(asked('delete'), '_SQL_ERROR_');
    await press('Actions: Depot, Awa', 'Delete: Depot, Awa');
    // Other customers may have the same name.
    expect(screen.getByText(/^Depot Awa \+237 6 This purges/)).toBeTruthy();
    // The first Delete, in the menu, merely opened the question; this one answers it.
    await press('Delete');
    expect(screen.getByText('Failed')).toBeTruthy();
    await press('OK');
    expect(screen.getByText('Depot')).toBeTruthy();
  });

  test('a deletion that got no answer is not sent again, and may have been done', async () => {
    rows();
    await open(CustomerAccountsScreen);
    // The request reaches the server, but its answer is lost.
    server.demo.faults.calls['Customers/delete'] = 'losing';
    await press('Actions: Depot, Awa', 'Delete: Depot, Awa', 'Delete');
    // Leaves time for a repeated request, which the count of 1 below rules out.
    await wait(5000);
    expect(screen.getByText(/it may have been done/)).toBeTruthy();
    expect(server.asked(asked('delete'))).toHaveLength(1);
  });

  test('what could not be read is no empty list', async () => {
    // A refusal that brings its own message: the screen must show it, and must not claim that
    // there are no customers.
    server.reply(asked('list'), { success: false, msg: 'Closed for the night' });
    await open(CustomerAccountsScreen);
    expect(screen.getByText('Loading failed')).toBeTruthy();
    expect(screen.getByText('Closed for the night')).toBeTruthy();
    expect(screen.queryByText('No customer')).toBeNull();
  });
});

describe('the editor', () => {
  // A record full of values that a careless round trip would spoil: a login with a space at its
  // end, a manager that is no number, a package and a country that the choices don't have, numbers
  // as texts, and nulls. `lang` and `acc_manager` have no field in the form.
  const KEPT = {
    id: '7',
    acctype: 1,
    identifier: 'depot ',
    name: 'Awa',
    cmpname: 'Depot',
    lang: 'pt',
    acc_manager: '12',
    acc_managers: '31,?,99',
    packageid: '77',
    country: 'ZZ',
    vat: '0.1925',
    discount: 12.5,
    auto_lock: '30',
    is_expire: 1,
    expire: '2031-01-05 00:00:00',
    active: '1',
    bill_autosign: 0,
    currency: null,
    mobiletel: null,
  };

  test('an account that is opened and saved stays as it was, fields that no form shows included', async () => {
    server.reply(asked('get'), { rows: [KEPT] });
    server.reply(asked('update'), { success: true });
    await open(CustomerAccountEditScreen, { id: 7 });
    // Manager 99 is unknown and shows as its number; the "?" is not shown, yet has to be in what
    // is saved.
    expect(screen.getByLabelText('Account managers: Franck Ewane, #99')).toBeTruthy();
    expect(screen.getByLabelText('Package: #77')).toBeTruthy();
    expect(screen.queryByLabelText('Password')).toBeNull();
    // A decimal comma is accepted, and '7.5' is sent. This is the one change; the VAT stays
    // '0.1925' because an untouched number is taken from the opened record and not worked out
    // again from its percentage.
    type('Discount (%)', '7,5');
    await press('Save');
    expect(sent('update')).toMatchObject({
      id: '7',
      acctype: '1',
      identifier: 'depot ',
      lang: 'pt',
      acc_manager: '12',
      acc_managers: '31,?,99',
      packageid: '77',
      country: 'ZZ',
      vat: '0.1925',
      discount: '7.5',
      auto_lock: '30',
      is_expire: '1',
      expire: '2031-01-05 00:00:00',
      active: '1',
      bill_autosign: '0',
    });
    // The password is asked for new accounts alone; the other three were null or missing in the
    // record, and must not be sent as blanks.
    for (const name of ['password', 'sms_location', 'currency', 'mobiletel'])
      expect(sent('update')).not.toHaveProperty(name);
    expect(isOpen()).toBe(false);
  });

  test('an account that is opened again here stays locked, and the form says so', async () => {
    server.reply(asked('get'), { rows: [{ ...KEPT, active: 0, locked: '1' }] });
    server.reply(asked('update'), { success: true });
    await open(CustomerAccountEditScreen, { id: 7 });
    expect(screen.getByText(/is locked.* Only “Deadline”/)).toBeTruthy();
    // Switching it to active sends that and leaves the lock out, which is why the form has to
    // point to "Deadline".
    fireEvent.press(screen.getByRole('switch', { name: 'Active' }));
    await press('Save');
    expect(sent('update')).toMatchObject({ active: '1' });
    expect(sent('update')).not.toHaveProperty('locked');
  });

  test('what a colleague has changed meanwhile stays', async () => {
    server.reply(asked('get'), { rows: [{ ...KEPT, is_expire: 0, expire: '' }] });
    server.reply(asked('update'), { success: true });
    await open(CustomerAccountEditScreen, { id: 7 });
    type('Town', 'Kribi');
    // Set after opening and before saving, so the save has to read the record again and put just
    // the town on top of it.
    server.reply(asked('get'), { rows: [{ ...KEPT, acc_managers: '31', packageid: 3 }] });
    await press('Save');
    expect(sent('update')).toMatchObject({
      cmptown: 'Kribi',
      is_expire: '1',
      expire: '2031-01-05 00:00:00',
      acc_managers: '31',
      packageid: '3',
    });
  });

  test('what a colleague has emptied meanwhile does not return, however the server writes that', async () => {
    const filled = { email: 'awa@depot.example', billing_email: 'pay@depot.example', acc_managers: '31,99' };
    server.reply(asked('get'), { rows: [{ ...KEPT, ...filled }] });
    server.reply(asked('update'), { success: true });
    await open(CustomerAccountEditScreen, { id: 7 });
    type('Town', 'Kribi');
    // Three ways of being empty: the email is '', the managers are null, and the billing email is
    // missing altogether. The first is sent as '', the others are left out; in no case may the
    // opened value come back.
    server.reply(asked('get'), { rows: [{ ...KEPT, email: '', acc_managers: null }] });
    await press('Save');
    expect(sent('update')).toMatchObject({ cmptown: 'Kribi', email: '' });
    for (const name of ['billing_email', 'acc_managers']) expect(sent('update')).not.toHaveProperty(name);
  });

  test('what the record lacks is not saved as off or 0, unless somebody fills it in', async () => {
    server.reply(asked('get'), {
      rows: [{ acctype: 1, identifier: 'depot', name: 'Awa', cmpname: 'Depot', vat: 0.07 }],
    });
    server.reply(asked('update'), { success: true });
    await open(CustomerAccountEditScreen, { id: 7 });
    // 0.07 * 100 is 7.000000000000001 in floating point, so the field must round.
    expect(screen.getByLabelText('VAT rate').props.value).toBe('7');
    // Typed as a ratio into a field of percent: 0.1925% is a likely slip, and is asked about
    // instead of being saved.
    type('VAT rate', '0,1925');
    await press('Save');
    expect(screen.getByText(/^VAT rate: 0.1925%/)).toBeTruthy();
    await press('Cancel');
    // 19.25 percent becomes the ratio 0.1925. The currency was missing from the record too, but is
    // sent now that somebody has filled it in.
    type('VAT rate', '19,25');
    type('Currency', 'EUR');
    await press('Save');
    expect(sent('update')).toMatchObject({ id: '7', identifier: 'depot', vat: '0.1925', currency: 'EUR' });
    for (const name of ['active', 'auto_lock', 'discount', 'bill_autosign', 'acc_managers', 'lang'])
      expect(sent('update')).not.toHaveProperty(name);
  });

  // A blank form would be the danger here: saving it would overwrite an account that was not read.
  test.each([
    ['refused', { success: false }],
    ['gone', { rows: [] }],
  ])('an account that is %s has no form to save over it', async (_, reply) => {
    server.reply(asked('get'), reply);
    await open(CustomerAccountEditScreen, { id: 7 });
    expect(screen.getByText('Loading failed')).toBeTruthy();
    expect(isOpen()).toBe(false);
  });

  test('a person’s new account has no company’s fields; a taken login leaves the form open', async () => {
    await open(CustomerAccountEditScreen);
    // The form starts as a company's. This name is typed before the switch to a person and must
    // not be sent, although the draft may still hold it.
    type('Company name', 'Forgotten');
    type('Login', ' ');
    fireEvent.press(screen.getByRole('radio', { name: 'Personal' }));
    // Each round saves, reads the first thing that is missing and fills it in, so the order of the
    // rows is the order of the checks. The login was typed as a space, which counts as missing.
    for (const [label, text, missing] of [
      ['Login', 'demo', 'Login is required.'],
      ['Contact name', 'Zoé', 'Name is required.'],
      ['Password', 'secret', 'Password is required.'],
    ] as const) {
      await press('Save');
      expect(screen.getByText(missing)).toBeTruthy();
      await press('OK');
      type(label, text);
    }
    await press('Save');
    // 'demo' passes the form's own checks, and the server is the one to refuse it. The rest of the
    // form has to survive for the next try.
    expect(screen.getByText('This login is already taken.')).toBeTruthy();
    await press('OK');
    type('Login', 'zoe');
    await press('Save');
    expect(isOpen()).toBe(false);
    // What nobody typed comes from the defaults of a new account, with id '0' for one that has
    // none yet.
    expect(sent('new')).toMatchObject({
      id: '0',
      acctype: '0',
      identifier: 'zoe',
      password: 'secret',
      currency: 'XAF',
      lang: 'fr',
      auto_lock: '45',
      active: '1',
      is_expire: '0',
      bill_autosign: '1',
      packageid: '0',
      acc_managers: '',
      sms_location: '0',
    });
    for (const name of ['cmpname', 'vat', 'vat_reg', 'billing_contact']) expect(sent('new')).not.toHaveProperty(name);
    // The account can really be used, with the password as it was typed.
    expect((await server.signIn('zoe', 'secret')).success).toBe(true);
  });

  test('an account that was opened without an answer is no second one under a corrected name', async () => {
    await open(CustomerAccountEditScreen);
    // Dozens have it in their name, and come before it.
    for (const [label, text] of Object.entries({ 'Company name': 'SARL', 'Contact name': 'Awa', Login: 'awa' }))
      type(label, text);
    type('Password', 'secret');
    // The creation loses its answer, and the list fails as well, so the app cannot find out
    // whether the account exists and has to say so.
    Object.assign(server.demo.faults.calls, { 'CustomerEdit/new': 'losing', 'Customers/list': 'failing' });
    await press('Save');
    await wait(20_000);
    expect(screen.getByText(/it may have been saved/)).toBeTruthy();
    await press('OK');
    server.demo.faults.calls = {};
    // Corrected between the two saves: a search by the new name would miss the account, and the
    // old one fits dozens. The login is what stayed the same.
    type('Company name', 'Bendskin');
    await press('Save');
    await wait(500);
    expect(isOpen()).toBe(false);
    // The second save has found the account and updates it; a second 'new' would have made a
    // duplicate.
    expect(server.asked(asked('new'))).toHaveLength(1);
    expect(sent('update')).toMatchObject({ identifier: 'awa', cmpname: 'Bendskin' });
  });
});

describe('the settings', () => {
  // Lists come as a text with a space in it and as an array of mixed types; module 99 and gateway
  // 8 have no name among the choices.
  const KEPT = { id: 7, acctype: '1', cmpname: 'Depot', modules: '2, 99', sharing: [50, '12'], gateway_id: '8' };

  // The settings are read with the task 'request', not 'get'. `more` overrides fields of the
  // record.
  async function openKept(more = {}) {
    server.reply(asked('request'), { rows: [{ ...KEPT, ...more }] });
    server.reply(asked('update'), { success: true });
    await open(CustomerAccountSettingsScreen, { id: 7 });
  }

  test.each([
    ['missing', {}, undefined],
    ['0', { purge: '0' }, '0'],
  ])('positions are kept as long as before until somebody chooses: %s', async (_, more, purge) => {
    await openKept(more);
    // Three months are shown where the record has no retention or 0, but that is a display value:
    // what is sent must still be nothing or '0'.
    expect(screen.getByLabelText('Positions retention: 3 months')).toBeTruthy();
    expect(screen.getByLabelText('Skin: torvane')).toBeTruthy();
    expect(screen.getByLabelText('SMS Gateway: #8')).toBeTruthy();
    expect(screen.getByText('Modules · 2/14')).toBeTruthy();
    fireEvent.press(screen.getByRole('checkbox', { name: 'Carburant' }));
    // Spaces and semicolons separate ids, and the letter is dropped: "50 13;14a" becomes
    // '50,13,14'. The ticked module is 3, added behind the kept ones.
    type('Shared with (account ids)', '50 13;14a');
    await press('Save');
    expect(sent('update')).toMatchObject({
      id: '7',
      acctype: '1',
      host: 'torvane',
      modules: '2,99,3',
      sharing: '50,13,14',
      gateway_id: '8',
    });
    expect(sent('update')?.purge).toBe(purge);
    expect(isOpen()).toBe(false);
  });

  test('a module is ticked without the retention of before; fewer months than the server’s are asked about', async () => {
    await openKept({ purge: 12 });
    fireEvent.press(screen.getByRole('checkbox', { name: 'Carburant' }));
    // The colleague has raised the retention to 36 and exchanged module 99 for 7. The tick is
    // applied to that list, giving '2,7,3', and 99 does not return.
    server.reply(asked('request'), { rows: [{ ...KEPT, purge: 36, modules: '2,7' }] });
    // The refusal keeps the form open for the second half of the test.
    server.reply(asked('update'), { success: false });
    await press('Save', 'OK');
    expect(sent('update')).toMatchObject({ purge: '36', modules: '2,7,3' });

    await press('Positions retention: 12 months');
    // More than the 12 months the form was opened with, but fewer than the server's 36, so it has
    // to be asked about.
    fireEvent.press(screen.getByRole('radio', { name: '24 months' }));
    await wait(500);
    await press('Save');
    expect(screen.getByText(/36 months → 24 months/)).toBeTruthy();
    await press('Cancel');
    // The one update is the refused one from before; the cancelled save sent nothing.
    expect(server.asked(asked('update'))).toHaveLength(1);
    await press('Save', 'Confirm');
    expect(sent('update')).toMatchObject({ purge: '24' });
  });

  test.each([
    ['null', { sharing: null }],
    ['nothing', { sharing: undefined }],
    ['an empty text', { sharing: '' }],
  ])('accounts that no longer see the fleet are not let in again, where the server writes %s', async (_, emptied) => {
    // Opened with accounts 50 and 12 sharing; the reply after it has none.
    await openKept({ purge: 12 });
    fireEvent.press(screen.getByRole('checkbox', { name: 'Carburant' }));
    server.reply(asked('request'), { rows: [{ ...KEPT, purge: 12, ...emptied }] });
    await press('Save');
    expect(sent('update')).toMatchObject({ modules: '2,99,3' });
    // Left out or sent as '' are both fine, as long as 50 and 12 are not in it.
    expect(sent('update')?.sharing ?? '').toBe('');
  });

  test('what was agreed to holds for what a colleague has made of the settings by then', async () => {
    await openKept({ purge: 36 });
    await press('Positions retention: 36 months');
    fireEvent.press(screen.getByRole('radio', { name: '24 months' }));
    await wait(500);
    await press('Save');
    // Set while the question is open, so the record has to be read once more after Confirm. The
    // agreed 24 months go out together with the emptied sharing.
    server.reply(asked('request'), { rows: [{ ...KEPT, purge: 36, sharing: '' }] });
    await press('Confirm');
    expect(sent('update')).toMatchObject({ purge: '24', sharing: '' });
    expect(isOpen()).toBe(false);
  });

  test('what the server does not say of an account stays as it is', async () => {
    // Null and missing are alike here: neither may be saved as an empty list or a 0.
    server.reply(asked('request'), { rows: [{ id: 7, cmpname: 'Depot', modules: null }] });
    server.reply(asked('update'), { success: true });
    await open(CustomerAccountSettingsScreen, { id: 7 });
    await press('Save');
    expect(sent('update')).toMatchObject({ id: '7', host: 'torvane' });
    for (const name of ['modules', 'sharing', 'gateway_id', 'purge']) expect(sent('update')).not.toHaveProperty(name);
  });

  test('a chosen retention is sent', async () => {
    await openKept({ purge: 4 });
    await press('Positions retention: 4 months');
    // From 4 to 6 months keeps positions longer, so no question comes between Save and the
    // request.
    fireEvent.press(screen.getByRole('radio', { name: '6 months' }));
    await wait(500);
    await press('Save');
    expect(sent('update')?.purge).toBe('6');
  });

  test('without any there is nothing to save', async () => {
    // An empty answer has its own text here, whereas the editor reports a failed load.
    server.reply(asked('request'), { rows: [] });
    await open(CustomerAccountSettingsScreen, { id: 7 });
    expect(screen.getByText('Settings unavailable for this account.')).toBeTruthy();
    expect(isOpen()).toBe(false);
  });
});

test('who may not administer is told so, and nothing is asked for him', async () => {
  await open(CustomerAccountSettingsScreen, { id: 7 }, 'comptable');
  expect(screen.getByText('Reserved access')).toBeTruthy();
  // Looks through the requests of every task, so a load behind the notice would show up too.
  expect(server.requests.filter(({ params }) => params.package === 'customers')).toEqual([]);
});
