/*
 * Runs the geozone and waypoint pages against a demo server, through the same buttons and fields a
 * user has. Each test signs in and mounts one screen with open, acts with press and type, then
 * checks the screen, the requests made or the stored records. Timers are fake, so nothing moves on
 * unless a test waits. The vehicle provider is mocked down to its two refresh functions.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { fireEvent, screen } from '@testing-library/react-native';
import type { ComponentType } from 'react';

import { useDemoServer } from '@/core/testing';
import { getGeozoneGroups } from '@/fleet/api/geozones';
import { getWaypointGroups, updateWaypoint } from '@/fleet/api/waypoints';
import { show, type, wait } from '@/kit/testing';

import { GeozonesScreen } from '../geozones/geozones_screen';
import { WaypointsScreen } from '../waypoints/waypoints_screen';

/**
 * The prefix "mock" is required: Jest lifts jest.mock above the imports and lets its factory use
 * only outside variables named so. The object is read when useVehicles is called, by which time it
 * exists. It has no allVehiclesRef, so pressing Add on the geozones page would fail here.
 */
const mockRefreshed = { refreshGeozones: jest.fn(), refreshWaypoints: jest.fn() };
jest.mock('@/fleet/shared/vehicle_provider', () => ({ useVehicles: () => mockRefreshed }));

const server = useDemoServer();
beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
});
afterEach(() => jest.useRealTimers());

const Stack = createNativeStackNavigator();
/**
 * Makes a test for requests by their task parameter, used to answer, count or hold them.
 */
const task = (name: string) => (request: { params: Record<string, string> }) => request.params.task === name;

async function open(component: ComponentType<never>, user = 'demo') {
  // Signing in comes first, because the screen loads its list as soon as it is mounted.
  await server.signIn(user);
  await show(
    <NavigationContainer>
      <Stack.Navigator screenOptions={{ headerShown: false }}>
        <Stack.Screen name="Places" component={component as ComponentType} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
  await wait(500);
}

/** In turn, each once the dialog of the one before has come or gone. */
async function press(...names: (string | RegExp)[]) {
  for (const name of names) {
    // Chips are radios and the rest are buttons, so both are searched. The last match is pressed:
    // with a dialog open over the page, "Delete" should mean the dialog's button.
    const found = [...screen.queryAllByRole('button', { name }), ...screen.queryAllByRole('radio', { name })];
    fireEvent.press(found.at(-1)!);
    await wait(500);
  }
}

test('an edited zone keeps its shape and what the form does not show; a typed decimal stays as it is', async () => {
  await open(GeozonesScreen);
  const before = (await getGeozoneGroups())[0]!.zones[0]!;
  await press(/^Port/);
  type('Name', 'Harbour');
  type('Max idling in zone (min)', '2.');
  // Were the draft to hold numbers, the point would vanish here and 2.5 could not be typed.
  expect(screen.getByLabelText('Max idling in zone (min)').props.value).toBe('2.');
  type('Max idling in zone (min)', '2.5');
  await press('Parking', 'Save');
  const after = (await getGeozoneGroups())[0]!.zones[0]!;
  // The whole record is compared, so a lost shape or group would show up as well. Type 2 comes
  // from pressing "Parking".
  expect(after).toEqual({ ...before, name: 'Harbour', idling_inzone: 2.5, type: 2 });
  expect(mockRefreshed.refreshGeozones).toHaveBeenCalled();
});

test('a group is renamed once its name is free, and deleted only without zones; folded groups stay so', async () => {
  await open(GeozonesScreen);
  await press('Delete: Sites');
  expect(screen.getByText('This group contains zones. Move them before deleting.')).toBeTruthy();
  // Pressing the heading folds the group, which hides its zone "Port".
  await press('OK', 'Sites (2)');
  expect(screen.queryByText('Port')).toBeNull();

  server.reply(task('rename'), '_GRP_EXISTS_');
  await press('Rename: Sites');
  fireEvent.changeText(screen.getByPlaceholderText('Group name'), 'Restricted');
  await press('Rename');
  expect(screen.getByText('This group name already exists')).toBeTruthy();
  await press('OK');
  // A refused name leaves the dialog open with what was typed, since only success closes it.
  expect(screen.getByPlaceholderText('Group name').props.value).toBe('Restricted');
  await press('Cancel', 'New group');
  fireEvent.changeText(screen.getByPlaceholderText('Group name'), 'Empty');
  await press('Create');
  expect(screen.getByText('Empty')).toBeTruthy();
  // Creating a group reloads the list, yet "Sites" stays folded because not all groups were
  // closed.
  expect(screen.queryByText('Port')).toBeNull();
  await press('Delete: Empty', 'Delete');
  expect(screen.queryByText('Empty')).toBeNull();
});

test('whoever deletes a zone is told which rules need it; who may not read them deletes it all the same', async () => {
  await open(GeozonesScreen);
  // Opens the row's actions, picks Delete in the sheet and agrees to the first question. The
  // second question, about the rules, comes only after that.
  await press('Actions: Port', 'Delete', 'Delete');
  expect(screen.getByText(/need this place .*: 30 km\/h in the port, 70 km\/h outside our sites/)).toBeTruthy();
  // Nothing may be sent until the second question is agreed to as well.
  expect(server.asked(task('delete'))).toEqual([]);
  await press('Delete');
  expect(screen.queryByText('Port')).toBeNull();

  // Without an answer nobody knows whether rules need it.
  const rules = ({ params }: { params: Record<string, string> }) => params.frm === 'SecurityRules';
  server.reply(rules, 'Busy', 503);
  await press('Actions: Old quarter', 'Delete', 'Delete');
  await wait(5000);
  await press('OK');
  // The rules are read before the removal, so a failure there leaves the zone in place.
  expect(screen.getByText('Old quarter')).toBeTruthy();

  server.reply(rules, { success: false, msg: '_NO_RIGHT_' });
  await press('Actions: Old quarter', 'Delete', 'Delete');
  expect(screen.queryByText('Old quarter')).toBeNull();
});

test('a renamed waypoint keeps the icon and the place that a colleague has given it', async () => {
  await open(WaypointsScreen);
  const first = async () => (await getWaypointGroups())[0]!.waypoints[0]!;
  const before = await first();
  await press(new RegExp(`^${before.name}`));
  const moved = { ...before, latitude: 4.5, longitude: 9.5, icon: 'usericons/a.png', custom: 1, ix: 48 };
  // Stores the colleague's change while the editor is already open with the older record. Saving
  // must then change the name alone.
  await updateWaypoint(moved);
  type('Name', 'Depot');
  await press('Save');
  expect(await first()).toEqual({ ...moved, name: 'Depot' });
});

test('a waypoint needs a place on the earth', async () => {
  await open(WaypointsScreen);
  await press('Add');
  type('Name', ' Ferry ');
  // In turn: no latitude, a latitude of 0, one beyond 90 degrees, and a longitude with a stray
  // letter.
  for (const [latitude, longitude] of [
    ['', '9.7'],
    ['0', '9.7'],
    ['91', '9.7'],
    ['4.05', '9.7x'],
  ]) {
    type('Latitude', latitude!);
    type('Longitude', longitude!);
    await press('Save');
    expect(screen.getByText('Coordinates are required')).toBeTruthy();
    await press('OK');
  }
  type('Latitude', '-4,05');
  type('Longitude', '9.7');
  await press('Save');
  // Finding it as "Ferry" shows that the spaces typed around the name were cut off, and -4.05 that
  // a decimal comma is understood.
  const made = (await getWaypointGroups()).flatMap(({ waypoints }) => waypoints).find(({ name }) => name === 'Ferry');
  expect(made).toMatchObject({ latitude: -4.05, longitude: 9.7, showmap: 1, priv: 0, ix: 32 });
  expect(mockRefreshed.refreshWaypoints).toHaveBeenCalled();
});

test('a second, equal waypoint that never arrived is not taken for the first, still on its way into the list', async () => {
  await open(WaypointsScreen);
  const enter = async () => {
    type('Name', 'Ferry');
    type('Latitude', '4.05');
    type('Longitude', '9.7');
    await press('Save');
  };
  await press('Add');
  // Holds back list requests only once a waypoint has been sent, so the page's first load is not
  // affected. The first "Ferry" is therefore still missing from the list when the second is begun.
  const release = server.hold((request) => task('list')(request) && server.asked(task('new')).length > 0);
  await enter();
  await press('Add');
  release();
  await wait(500);
  server.demo.faults.calls['WayPointsSetting/new'] = 'dropping';
  await enter();
  await wait(3000);
  // By now the list does hold a "Ferry", but it is the first one and proves nothing about the
  // second.
  expect(screen.getByText(/it may have been saved/)).toBeTruthy();
});
