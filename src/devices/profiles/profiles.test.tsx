/*
 * Runs the list and the detail page in a real navigator against the demo server, and checks both
 * what the user sees and which requests were sent. The helpers sign a user in, mount the screens
 * and move the fake clock on, since answers and animations need time to pass. Each test presses
 * its way through one rule: rights, required fields, failed reads, lost answers, or applying to
 * vehicles.
 */
import { createNavigationContainerRef, NavigationContainer, type ParamListBase } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, screen } from '@testing-library/react-native';
import type { ComponentType } from 'react';

import { useDemoServer } from '@/core/testing';
import { press, show, type, wait } from '@/kit/testing';

import type { DemoRequest } from '../../../demo_server/types';
import { listProfileItems } from '../api/trackers/profiles';
import { DeviceProfileDetailScreen } from './device_profile_detail_screen';
import { DeviceProfilesScreen } from './device_profiles_screen';

const server = useDemoServer();
// Time moves only when a test waits, so delays and retries take no real time and come in a fixed
// order.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const Stack = createNativeStackNavigator();
/**
 * Lets a test navigate from outside the screens, the way a link would.
 */
const navigation = createNavigationContainerRef<ParamListBase>();
/**
 * Builds a matcher for requests by their task, used both to pick out what was asked and to replace
 * an answer.
 */
const task = (name: string) => (request: DemoRequest) => request.params.task === name;
/**
 * Counts matches instead of fetching one: several buttons with the same name are no error here,
 * and none gives false.
 */
const isShown = (name: string | RegExp) => screen.queryAllByRole('button', { name }).length > 0;

/**
 * Without an id the list is the first screen and the detail page is reached from it. With an id
 * the list is not registered at all, so the detail page opens straight away with that id.
 */
async function open(user: string, id?: number) {
  await server.signIn(user);
  await show(
    <NavigationContainer ref={navigation}>
      <Stack.Navigator screenOptions={{ headerShown: false }}>
        {id === undefined && (
          <Stack.Screen name="DeviceProfiles" component={DeviceProfilesScreen as unknown as ComponentType} />
        )}
        <Stack.Screen
          name="DeviceProfileDetail"
          component={DeviceProfileDetailScreen as unknown as ComponentType}
          initialParams={{ id }}
        />
      </Stack.Navigator>
    </NavigationContainer>,
  );
  // Lets the first loads finish, so that a test starts from a filled page.
  await wait(500);
}

const TAXIS = 7;
const STANDARD = 1;

/**
 * Opens a select field and takes one option; the wait lets the picker close before the next press.
 */
async function choose(field: RegExp, option: string) {
  await press(field);
  fireEvent.press(screen.getByRole('radio', { name: option }));
  await wait(500);
}

// Checks both pages, as each works out by itself what it offers. Applying counts as a change, too.
test('who may not administer reads the profiles, and is offered no change of them', async () => {
  await open('dispatcher');
  expect(screen.getByText('City taxis')).toBeTruthy();
  expect(isShown('Add') || isShown(/^Actions/)).toBe(false);
  await press(/^City taxis/);
  expect(screen.getByText('ALR_SPEED · km/h')).toBeTruthy();
  expect(isShown('Add') || isShown(/^Actions/) || isShown('Apply to vehicles')).toBe(false);
});

test('a profile of the platform can be copied, but not changed', async () => {
  await open('demo');
  await press('Actions: Little data');
  expect(isShown('Clone: Little data')).toBe(true);
  // Shown together with the copy action, this proves that the actions are open and that just these
  // two are left out.
  expect(isShown('Edit: Little data') || isShown('Delete: Little data')).toBe(false);
  await press('Clone: Little data');
  expect(server.asked(task('duplicate'))).toMatchObject([{ params: { id: '2' } }]);
});

test('the settings of the platform’s profiles can be applied, but not changed', async () => {
  await open('demo', STANDARD);
  expect(screen.getByText('Power cut alert')).toBeTruthy();
  // The card itself must not be a button either, since pressing it would open the form.
  expect(isShown('Add') || isShown(/^Actions/) || isShown(/^Power cut alert/)).toBe(false);
  expect(isShown('Apply to vehicles')).toBe(true);
});

test('a new profile needs a name, a type and one of its models', async () => {
  await open('demo');
  await press('Add');
  // Saves, expects the given complaint, and closes it, so that the next step starts from the form
  // again.
  const lacks = async (text: string) => {
    await press('Save');
    expect(screen.getByText(text)).toBeTruthy();
    await press('OK');
  };
  // Spaces alone must not pass as a name; the padded one typed next is sent as "Buses".
  type('Name', '  ');
  await lacks('Name is required.');
  type('Name', ' Buses ');
  await lacks('Device type is required.');
  await choose(/^Device type: Select/, 'Wired tracker (GPS)');
  await choose(/^Device model/, 'TX-12');
  // Changing the type after a model was chosen must empty the model, so the next save complains
  // about it although TX-12 had been picked.
  await choose(/^Device type: Wired/, 'Camera recorder (MDVR)');
  await lacks('Device model is required.');
  await choose(/^Device model/, 'DV-8');
  await press('Save');
  // One request in spite of the three refused saves, which shows that those never reached the
  // server. The config format was not typed; it comes from the chosen type.
  expect(server.asked(task('new')).map(({ params }) => params)).toMatchObject([
    { name: 'Buses', dev_type: 'MDVR', device_model: 'DV-8', config_format: 'json', is_default: '0', is_active: '1' },
  ]);
  expect(screen.getByText('Buses')).toBeTruthy();
});

test('a profile that can’t be read again stays; one that is gone says so', async () => {
  await open('demo', TAXIS);
  // A refusal on refresh shows its reason beside the settings already loaded, while an answer
  // without rows, further down, replaces the page.
  server.reply(task('get'), { success: false, msg: 'Locked' });
  await press('Refresh');
  expect(screen.getByText('Locked')).toBeTruthy();
  expect(screen.getByText('ALR_SPEED · km/h')).toBeTruthy();
  server.reply(task('get'), { rows: [] });
  await press('Refresh');
  expect(screen.getByText('Profile not found')).toBeTruthy();
});

test('settings whose names could not be read get them when the page is refreshed', async () => {
  // The catalogue fails and the profile doesn't, so the page opens with ids for titles. The
  // refresh has to ask for both to bring the name in.
  server.reply('DeviceSettingsCatalog', 'Busy', 503);
  await open('demo', TAXIS);
  expect(screen.queryByText('Speed limit')).toBeNull();
  server.reply('DeviceSettingsCatalog', { rows: [{ settingid: 'ALR_SPEED', name: 'Speed limit' }] });
  await press('Refresh');
  expect(screen.getByText('Speed limit')).toBeTruthy();
});

test('a setting is added from the catalogue with its usual value, changed and removed', async () => {
  await open('demo', TAXIS);
  await press('Add');
  await press(/^Setting: /);
  type('Search...', 'towing');
  fireEvent.press(screen.getByRole('radio', { name: 'Towing alert · ALR_TOWING' }));
  await wait(500);
  await choose(/^Value: off/, 'on');
  await press('Save');
  // The category was not typed: it came along with the setting picked from the catalogue.
  expect(server.asked(task('items_add')).map(({ params }) => params)).toMatchObject([
    { profile_id: '7', settingid: 'ALR_TOWING', settingvalue: 'on', category: 'alerts' },
  ]);
  // Opens the setting from its card, deletes it in the form, and accepts the question with the
  // second Delete.
  await press(/^Towing alert/, 'Delete', 'Delete');
  expect(screen.queryByText('ALR_TOWING')).toBeNull();
});

test('after a setting that got no answer, another one in the same form is added beside it', async () => {
  await open('demo', TAXIS);
  await press('Add', /^Setting: /);
  type('Search...', 'stored');
  fireEvent.press(screen.getByRole('radio', { name: /TRK_BUFFER/ }));
  await wait(500);
  type('Value', '120');
  // Adding gets no answer, and the list that could tell whether the setting was stored fails as
  // well, so the form is left not knowing.
  server.demo.faults.calls = {
    'DeviceSettingsProfiles/items_add': 'losing',
    'DeviceSettingsProfiles/items_list': 'dropping',
  };
  await press('Save');
  await wait(3000);
  // With the faults gone the second setting can be saved from the same form.
  server.demo.faults.calls = {};
  await press('OK', /^Setting: /);
  type('Search...', 'distance');
  fireEvent.press(screen.getByRole('radio', { name: /TRK_DISTANCE/ }));
  await wait(500);
  type('Value', '30');
  await press('Save');
  // Reads the server's own list instead of the page. Both must be there: had the second save been
  // taken for a repeat or a change of the first, one of them would be missing.
  const items = (await listProfileItems(TAXIS)).map(({ settingid, settingvalue }) => `${settingid}=${settingvalue}`);
  expect(items).toEqual(expect.arrayContaining(['TRK_BUFFER=120', 'TRK_DISTANCE=30']));
});

describe('applying', () => {
  // The number of vehicles in each apply request, so one request for 3 vehicles gives [3], and
  // none gives an empty list.
  const sent = () => server.asked(task('apply')).map(({ params }) => params.vehicle_ids?.split(',').length);
  // Reads the counter of chosen and eligible vehicles, a text such as "3/12".
  const count = () => screen.getAllByText(/^\d+\/\d+$/)[0]?.props.children as string;

  test('only vehicles of the accounts that show are reconfigured, and once', async () => {
    await open('partner', STANDARD);
    await press('Apply to vehicles', 'Select all');
    // The full count with no account chosen, kept to show below that narrowing the accounts really
    // lowers it.
    const all = count().split('/');
    expect(all[0]).toBe(all[1]);

    await press('Accounts: All accounts');
    type('Search…', 'Kassa');
    fireEvent.press(screen.getByText('Company'));
    await press('Show vehicles (1)');
    // After the accounts are narrowed nothing is chosen any more, though everything was before.
    // Vehicles that have left the list must not be sent along unseen.
    const [chosen, eligible] = count().split('/').map(Number);
    expect(chosen).toBe(0);
    expect(eligible).toBeLessThan(Number(all[1]));

    await press('Select all', `Apply (${eligible})`, 'Apply');
    expect(screen.getByText(`${eligible} devices queued for reconfiguration.`)).toBeTruthy();
    // A single entry means a single request, and its size is the number that the button promised.
    expect(sent()).toEqual([eligible]);
  });

  // Leaves an account, a choice of vehicles and the question before sending all open on the first
  // profile, then swaps the profile under them.
  test('another profile that a link opens meanwhile begins anew', async () => {
    await open('partner', STANDARD);
    await press('Apply to vehicles', 'Accounts: All accounts');
    type('Search…', 'Kassa');
    fireEvent.press(screen.getByText('Company'));
    await press('Show vehicles (1)', 'Select all', /^Apply \(/);
    await act(() => navigation.navigate('DeviceProfileDetail', { id: 3 }));
    await wait(500);
    // Accepting the question now would apply the wrong profile, so no request may go out.
    await press('Apply');
    expect(sent()).toEqual([]);
    expect(screen.getByText('Standard trucks')).toBeTruthy();
    await press('Apply to vehicles');
    // The accounts are back to all of them, as the page of the new profile was mounted afresh.
    expect(isShown('Accounts: All accounts')).toBe(true);
  });

  // A 503 doesn't tell whether the vehicles were queued, so the text says that they may be, and
  // repeating is left to the user.
  test('without an answer nothing is sent again, and the choice stays', async () => {
    await open('demo', STANDARD);
    await press('Apply to vehicles', 'Select all');
    const before = count();
    server.reply(task('apply'), 'Busy', 503);
    await press(/^Apply \(/, 'Apply');
    expect(screen.getByText(/may be reconfigured all the same/)).toBeTruthy();
    await press('OK');
    expect(count()).toBe(before);
    // The failed request is the only one: no automatic retry followed it.
    expect(sent()).toHaveLength(1);
  });
});
