/*
 * Drives the four driver screens through a real navigator against a demo server, on fake time.
 * Each test opens a screen with open, then bends the server: reply sets an answer, hold keeps
 * answers back until it is released, and faults make calls fail on the way. What counts is read
 * from the screen, from the requests that were sent, or from the server's records afterwards.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { button, press, show, type, wait } from '@/kit/testing';
import { photoLibrary } from '@/platform/photo_picker/index.fake';

import type { DemoRequest } from '../../../demo_server/types';
import { listDrivers, saveDriver } from '../api/drivers';
import { DriversListScreen } from './drivers_list_screen';
import { DriverEditScreen } from './editor/driver_edit_screen';
import { DriverGroupsScreen } from './groups/driver_groups_screen';
import { DriverScoreSettingsScreen } from './rating/driver_score_settings_screen';

const server = useDemoServer();
/** Files are read in the machine's own time. */
const laterIndeed = setImmediate;
// This replaces the global setImmediate as well, which is why laterIndeed takes the real one while
// the module loads.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const SCREENS = {
  DriversList: DriversListScreen,
  DriverEdit: DriverEditScreen,
  DriverGroups: DriverGroupsScreen,
  DriverScoreSettings: DriverScoreSettingsScreen,
};
const Stack = createNativeStackNavigator();
/**
 * Lies beneath the opened screen, so that going back after a save or a deletion has somewhere to
 * go.
 */
const Home = () => null;

async function open(first: keyof typeof SCREENS, user = 'demo') {
  await server.signIn(user);
  await show(
    <NavigationContainer initialState={{ routes: [{ name: 'Home' }, { name: first }] }}>
      <Stack.Navigator screenOptions={{ headerShown: false }}>
        <Stack.Screen name="Home" component={Home} />
        {Object.entries(SCREENS).map(([name, component]) => (
          <Stack.Screen key={name} name={name} component={component as never} />
        ))}
      </Stack.Navigator>
    </NavigationContainer>,
  );
  // Moves the fake clock on, so that the first answers are in before a test looks at the screen.
  await wait(500);
}

const posted = ({ method, params }: DemoRequest) => method === 'POST' && Boolean(params.frm);
const selects = (select: string) => (request: DemoRequest) => request.params.select === select;

async function choose(name: RegExp) {
  fireEvent.press(screen.getByRole('radio', { name }));
  await wait(500);
}

describe('the list', () => {
  test("shows nothing of one group under another one's chip, however late the answers come", async () => {
    await open('DriversList');
    expect(screen.getByText('Awa Tchoumi')).toBeTruthy();
    // Only requests for a particular group are held; "All" asks with groupid "0" and is answered
    // as usual.
    const release = server.hold(({ params }) => params.task === 'itemslist' && params.groupid !== '0');
    await choose(/^Night shift/);
    expect(screen.queryByText('Awa Tchoumi')).toBeNull();
    await choose(/^All/);
    // The answer for Night shift comes only now, when "All" is chosen again, and must not replace
    // the rows on screen.
    release();
    await wait(500);
    expect(screen.getByText('Awa Tchoumi')).toBeTruthy();
  });

  test('finds a badge by small letters, and a name without its accents', async () => {
    // One badge is text and the other a number, so the search has to cope with both.
    server.reply(({ params }) => params.task === 'itemslist', {
      rows: [
        { id: 1, drivername: 'Ada', badgenum: 'AF-77' },
        { id: 2, drivername: 'Hélène', badgenum: 77 },
      ],
    });
    await open('DriversList');
    // Spaces around the text and the case of its letters must not matter: " af-7 " finds "AF-77"
    // but not the plain 77.
    type('Search a driver...', ' af-7 ');
    await wait(500);
    expect(screen.queryByText('Hélène')).toBeNull();
    expect(screen.getByText('Ada')).toBeTruthy();
    type('Search a driver...', 'helene');
    await wait(500);
    expect(screen.getByText('Hélène')).toBeTruthy();
  });

  test('finds who is behind the first page, and says "none" of nobody who may still come', async () => {
    const from = (start: number) => (request: DemoRequest) =>
      request.params.task === 'itemslist' && request.params.start === String(start);
    // A full first page of 2000 with a total of 2001 leaves exactly one driver, Zoé, for the
    // second page.
    const rows = Array.from({ length: 2000 }, (_, at) => ({ id: at + 1, drivername: `Ada ${at}` }));
    server.reply(from(0), { rows, totalCount: 2001 });
    server.reply(from(2000), { rows: [{ id: 2001, drivername: 'Zoé' }], totalCount: 2001 });
    const release = server.hold(from(2000));
    await open('DriversList');
    // The plus sign tells that more are to come. getByText throws when nothing is found, so the
    // length check merely gathers both lookups.
    expect([screen.getByText('2000+'), screen.getByText('Ada 0')]).toHaveLength(2);
    type('Search a driver...', 'zoe');
    await wait(500);
    // With the second page still held, nobody can know yet that no one matches.
    expect(screen.queryByText('No driver matches.')).toBeNull();
    release();
    await wait(500);
    expect([screen.getByText('1'), screen.getByText('Zoé')]).toHaveLength(2);
  });

  test('goes on asking for the synchronisation of badges that was refused', async () => {
    // The first reply makes the screen offer the synchronisation, the second refuses it. The offer
    // must still stand after the message is closed.
    server.reply(selects('checkdirty'), { data: 1 });
    server.reply(selects('syncbadges'), { success: false });
    await open('DriversList');
    await press(/^Badges changed/);
    expect(screen.getByText('Could not sync')).toBeTruthy();
    await press('OK');
    expect(button(/^Badges changed/)).toBeTruthy();
  });
});

describe('the editor', () => {
  test('stores a new driver with his photo, and the list has him', async () => {
    await open('DriversList');
    await press('Add');
    // Makes the picker fail, which has to end in a message and leave the field usable for another
    // try.
    photoLibrary.choice = 'unreadable';
    await press('Tap to change photo');
    expect(screen.getByText('Photo could not be added')).toBeTruthy();
    photoLibrary.choice = { uri: 'file:///cache/ada.jpg', name: 'ada.jpg', type: 'image/jpeg' };
    await press('OK', 'Tap to change photo');
    type('Driver name', ' Aaliyah Bell ');
    type('Mobile phone', '677 00 00 00');
    // Name and phone are typed, but the group is still lacking.
    expect(button('Create driver')).toBeDisabled();
    await press(/^Drivers Groups/);
    await choose(/^Night shift/);
    fireEvent.press(button('Create driver'));
    // The photo is read outside the fake clock, so the loop yields in real time until the request
    // has been posted; only then does wait help again.
    while (!server.asked(posted).length) await act(() => new Promise<void>((done) => laterIndeed(done)));
    await wait(500);

    const [sent] = server.asked(posted);
    expect(sent?.files?.photo).toMatchObject({ name: 'ada.jpg', type: 'image/jpeg' });
    // The name was typed with spaces around it and goes out trimmed, and the empty oid marks a
    // driver who is not stored yet.
    expect(sent?.params).toMatchObject({ task: 'new', oid: '', drivername: 'Aaliyah Bell' });
    expect(sent?.params.badgenum).toMatch(/^\d{1,9}$/);
    expect(screen.getByText('Aaliyah Bell')).toBeTruthy();
  });

  test('opens a driver as he was saved last, though the list has not come anew', async () => {
    await open('DriversList');
    // Once something is posted the list gets no further answer, so the new address can reach the
    // reopened editor only through lastChange.
    server.hold(({ params }) => params.task === 'itemslist' && server.asked(posted).length > 0);
    await press(/^Awa Tchoumi/);
    type('Address', 'Rue 12');
    await press('Save changes', /^Awa Tchoumi/);
    expect(screen.getByLabelText('Address')).toHaveDisplayValue('Rue 12');
  });

  test('a driver whose answer was lost is there once, as he was typed last', async () => {
    await open('DriversList');
    await press('Add');
    type('Driver name', 'Ada');
    type('Mobile phone', '677 1');
    await press(/^Drivers Groups/);
    await choose(/^Night shift/);
    // The creation loses its answer and the list cannot be read either, so the editor has no means
    // to find out whether the driver exists.
    server.demo.faults.calls['DriversSettings/new'] = 'losing';
    server.demo.faults.calls['DriversSettings/itemslist'] = 'dropping';
    await press('Create driver');
    await wait(3000);
    expect(screen.getByText(/it may have been saved/)).toBeTruthy();
    server.demo.faults.calls = {};
    await press('OK');
    type('Mobile phone', '677 2');
    await press('Create driver');
    // Matching against an array also compares its length, so a second Ada would fail here, as
    // would the phone number of the first try.
    expect((await listDrivers({ query: 'Ada' })).rows).toMatchObject([{ drivername: 'Ada', mobilephone: '677 2' }]);
  });

  test('a note leaves the badge alone that a colleague has given meanwhile; a deletion works without its answer', async () => {
    await open('DriversList');
    await press(/^Awa Tchoumi/);
    const awa = async () => (await listDrivers({ query: 'Awa Tchoumi' })).rows[0];
    // Saved past the open editor, as a colleague would do it; the form still holds the old badge.
    await saveDriver({ ...(await awa())!, badgenum: '4711' });
    type('Infos', 'Ill');
    await press('Save changes');
    // Both changes must survive: the badge from outside and the note from the form.
    expect(await awa()).toMatchObject({ badgenum: '4711', infos: 'Ill' });
    server.demo.faults.calls['DriversSettings/delete'] = 'losing';
    // The first "Delete" is the button on the screen, the second accepts the question. Though the
    // answer is lost, the driver is gone and the editor closes.
    await press(/^Awa Tchoumi/, 'Delete', 'Delete');
    expect(await awa()).toBeUndefined();
    expect(screen.queryByText('Edit driver')).toBeNull();
  });

  test('keeps what it does not show, and what was typed when the server refuses', async () => {
    await open('DriversList', 'assistant');
    await press(/^Awa Tchoumi/);
    type('Mobile phone', '1');
    await press('Save changes');
    expect(screen.getByText('Permission denied')).toBeTruthy();
    await press('OK');
    expect(screen.getByLabelText('Mobile phone')).toHaveDisplayValue('1');
    // The form has no input for matricule, yet it must go along with the record.
    expect(server.asked(posted)[0]?.params.matricule).toMatch(/\w/);
  });
});

describe('groups', () => {
  test('one that has got drivers since it was listed stays, and is counted anew', async () => {
    // Listed as empty, the group passes the screen's own check, so that the server's refusal is
    // what gets tested.
    server.reply(({ params }) => params.task === 'groupslist', { rows: [{ id: 1, name: 'Spare', total: 0 }] });
    server.reply(({ params }) => params.task === 'delete', '_NOT_EMPTY_');
    await open('DriverGroups');
    // Set after the list was shown, so only the reload that follows the refusal sees the two
    // drivers.
    server.reply(({ params }) => params.task === 'groupslist', { rows: [{ id: 1, name: 'Spare', total: 2 }] });
    await press('Actions: Spare', 'Delete: Spare', 'Delete');
    expect(screen.getByText('This group still contains drivers.')).toBeTruthy();
    expect(screen.getByText('2 drivers')).toBeTruthy();
  });

  test('a name that is taken can be corrected, whatever is pressed before the answer', async () => {
    await open('DriverGroups');
    await press('Add');
    type('Group name', 'Night shift');
    const release = server.hold(({ params }) => params.task === 'new');
    // "Cancel" is pressed while the answer is held. The dialog has to stay, or the refused name
    // could not be corrected.
    await press('Save', 'Cancel');
    release();
    await wait(500);
    expect(screen.getByText('A group with that name already exists.')).toBeTruthy();
    await press('OK');
    type('Group name', 'Night shift 2');
    await press('Save');
    expect(screen.getByText('Night shift 2')).toBeTruthy();
  });
});

describe('the rating rule', () => {
  // Without a rule that was read there must be no way to save, since the form holds only defaults.
  test('that could not be read cannot be saved', async () => {
    server.reply('DriversScoreSettings', { success: false });
    await open('DriverScoreSettings');
    expect(screen.getByText('Could not load')).toBeTruthy();
    expect(screen.queryByText('Save rules')).toBeNull();
  });

  test('takes a comma, and nothing that is no number', async () => {
    await open('DriverScoreSettings');
    type('Impact', '2,5x');
    await press('Save rules');
    expect(screen.getByText('Impact: Enter a number')).toBeTruthy();
    await press('OK');
    type('Impact', '2,5');
    type('Idling', '');
    await press('Save rules');
    // One single request proves that the try with "2,5x" sent nothing. The comma becomes a point,
    // and the emptied field goes out as 0.
    expect(server.asked(posted)).toMatchObject([{ params: { task: 'update', '300': '2.5', '302': '0' } }]);
  });
});
