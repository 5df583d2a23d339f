/*
 * Tests the list of letters and the form together, against a demo server whose answers a test can
 * set for a task or have go astray. Both screens are mounted in a real stack, because a save has
 * to lead back from the form to the list. Answers set before open() feed the first load; those set
 * later show only once something asks again. The timers are fake, so wait() has to let the time
 * pass.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { fireEvent, screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { button, press, show, type, wait } from '@/kit/testing';

import { getCourier, listCouriers, updateCourier } from '../api/letters';
import { OrganizerCourierEditScreen } from './organizer_courier_edit_screen';
import { OrganizerCouriersScreen } from './organizer_couriers_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const Stack = createNativeStackNavigator();

async function open() {
  await server.signIn();
  await show(
    <NavigationContainer>
      <Stack.Navigator screenOptions={{ headerShown: false }}>
        <Stack.Screen name="OrganizerCouriers" component={OrganizerCouriersScreen as never} />
        <Stack.Screen name="OrganizerCourierEdit" component={OrganizerCourierEditScreen as never} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
  await wait(500);
}

/**
 * The phone is null here, yet the first test expects an empty text to be sent, so the null must be
 * turned into text on the way.
 */
const LETTER = { id: '7', title: 'Offer', recipient: 'Depot', tel: null, object: 'Vans', content: 'Dear all' };
const reply = (task: string, body: unknown) => server.reply(`DocumentEditor/${task}`, body);

test('a letter is saved as it was typed, without blanks around it, and closes', async () => {
  reply('get', { rows: [{ ...LETTER, address: ' Rue 12\nDouala ' }] });
  reply('update', {});
  await open();
  reply('list', { rows: [LETTER], total: 1 });
  await press('Refresh', /^Offer/);
  // Three blanks trim to nothing, which leaves a required field lacking and the button disabled.
  type('Content', '   ');
  expect(button('Save changes')).toBeDisabled();
  type('Content', ' Dear customer,\n\nhello ');
  await press('Save changes');
  // The address loses its outer blanks although nobody touched it, while the line break inside it
  // stays.
  expect(server.asked('DocumentEditor/update')).toMatchObject([
    { params: { id: '7', address: 'Rue 12\nDouala', tel: '', content: 'Dear customer,\n\nhello' } },
  ]);
  expect(screen.queryByText('Edit courier')).toBeNull();
  expect(screen.getByText('Updated')).toBeTruthy();
});

test('a letter that cannot be read cannot be saved over', async () => {
  reply('list', { rows: [LETTER], total: 1 });
  await open();
  // The list has the letter already, but the form is filled from a fresh read, and this one fails.
  reply('get', { success: false });
  await press(/^Offer/);
  expect(screen.getByText('Edit courier')).toBeTruthy();
  // Neither field nor button is there: empty fields could otherwise be saved over a letter that
  // does exist.
  expect(screen.queryByLabelText('Content')).toBeNull();
  expect(screen.queryByText('Save changes')).toBeNull();
  reply('get', { rows: [LETTER] });
  await press('Retry');
  expect(screen.getByLabelText('Content').props.value).toBe('Dear all');
});

test('a page that a colleague has written stays, though the answer to a new title is lost', async () => {
  await open();
  const { id, ...letter } = (await listCouriers({ query: '', start: 0, limit: 1 })).rows[0]!;
  fireEvent.press(screen.getAllByRole('button', { name: new RegExp(`^${letter.title}`) })[0]!);
  await wait(500);
  // Written past the open form, which still holds the old content.
  await updateCourier(id, { ...letter, content: 'A new page' });
  // From here on answers are lost, so "Updated" can only come from finding out that the letter was
  // stored.
  server.demo.faults.mode = 'losing';
  type('Title', 'Our offer ');
  await press('Save changes');
  expect(screen.getByText('Updated')).toBeTruthy();
  // The title is from the form and the page from the colleague. Had the form sent all that it
  // held, the old content would be back.
  expect(await getCourier(id)).toMatchObject({ title: 'Our offer', content: 'A new page' });
});

test('a refused deletion keeps the letter and says why', async () => {
  // The null title is shown as "Untitled", the name by which the delete button is found below.
  reply('list', { rows: [LETTER, { id: 8, title: null }], total: '2' });
  // Letter 8 can still be read, so a look at the server after the refusal cannot take it for
  // deleted either.
  reply('get', { rows: [{ id: 8 }] });
  reply('delete', { success: false, msg: 'Archived by the accountant' });
  await open();
  await press('Delete: Untitled', 'Delete');
  expect(screen.getByText('Archived by the accountant')).toBeTruthy();
  expect(screen.queryByText('Deleted')).toBeNull();
  await press('OK');
  expect(button(/^Untitled/)).toBeTruthy();
});
