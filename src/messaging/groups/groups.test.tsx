import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { press, show, type, wait } from '@/kit/testing';

import { ChatListScreen } from '../chat_list/chat_list_screen';
import { startChat } from '../chat/connection';
import { handleIncoming } from '../chat/incoming';
import { useChatNetwork } from '../testing';
import { ChatGroupCreateScreen } from './chat_group_create_screen';
import { ChatGroupInfoScreen } from './chat_group_info_screen';

const server = useDemoServer();
const network = useChatNetwork(server);
let end = () => {};
beforeEach(() => jest.useFakeTimers());
afterEach(async () => {
  await act(async () => {
    end();
    await jest.advanceTimersByTimeAsync(5000);
  });
  jest.useRealTimers();
});

const Stack = createNativeStackNavigator();
const SCREENS = {
  ChatList: ChatListScreen,
  ChatGroupCreate: ChatGroupCreateScreen,
  ChatGroupInfo: ChatGroupInfoScreen,
};

async function open(name: keyof typeof SCREENS, params?: object) {
  await show(
    <NavigationContainer initialState={{ routes: [{ name: 'ChatList' }, { name, params }] }}>
      <Stack.Navigator screenOptions={{ headerShown: false }}>
        {Object.entries(SCREENS).map(([route, component]) => (
          <Stack.Screen key={route} name={route} component={component as never} />
        ))}
      </Stack.Navigator>
    </NavigationContainer>,
  );
  await wait(500);
}

test('a new group says that there are no contacts only when the server has been heard', async () => {
  await open('ChatGroupCreate');
  expect(screen.getByText('Loading...')).toBeOnTheScreen();
  await wait(6000);
  expect(screen.getByText('Cannot contact server.')).toBeOnTheScreen();
});

test('a group that could not be made leaves its form as it is; one that the server has made stands in the list', async () => {
  end = startChat(await network.join('demo'));
  await open('ChatGroupCreate');
  await press('Create');
  expect(screen.getByText('Group name is required')).toBeOnTheScreen();
  await press('OK');
  type('Group name', ' Nuit ');
  await press('Create');
  expect(screen.getByText('Select at least one member')).toBeOnTheScreen();
  await press('OK');
  for (const name of [/Dispatcher/, /Assistant/, /Support/, /Assistant/]) {
    fireEvent.press(screen.getAllByRole('checkbox', { name }).at(-1)!);
  }
  expect(screen.getByText('Members (2)')).toBeOnTheScreen();

  act(() => network.drop());
  await press('Create');
  expect(screen.getByText('Cannot contact server.')).toBeOnTheScreen();
  await press('OK');
  expect(screen.getByLabelText('Group name')).toHaveProp('value', ' Nuit ');

  await act(() => network.reconnect());
  await press('Create');
  expect(sent('GROUP_CREATE')).toEqual(['CHAT|GROUP_CREATE|Nuit||100:8,1:0']);
  expect(screen.queryByLabelText('Group name')).toBeNull();
  expect(screen.getByText('Nuit')).toBeOnTheScreen();
  expect(screen.getByText('3 members')).toBeOnTheScreen();
});

const listed = (group: object) => handleIncoming(['CHAT', 'GROUP_LIST_DONE', JSON.stringify([group])]);
const sent = (verb: string) => network.sent().filter((line) => line.includes(verb));

test('a group whose answer was lost comes with the next list; it is not made again, and gets whom was chosen since', async () => {
  end = startChat(await network.join('demo'));
  await open('ChatGroupCreate');
  const choose = (name: RegExp) => fireEvent.press(screen.getAllByRole('checkbox', { name }).at(-1)!);
  type('Group name', 'Nuit');
  choose(/Dispatcher/);
  act(() => network.drop());
  await act(() => network.reconnect({ without: 'GROUP_CREATE' }));
  await press('Create');
  await wait(15_000);
  expect(screen.getByText(/it may have been saved/)).toBeOnTheScreen();
  await press('OK');

  act(() => listed({ id: 7, name: 'Nuit', role: 'owner' }));
  choose(/Support/);
  await press('Create');
  expect(screen.queryByLabelText('Group name')).toBeNull();
  expect(sent('GROUP_CREATE')).toHaveLength(1);
  expect(sent('GROUP_ADD')).toEqual(['CHAT|GROUP_ADD|7|1|0']);
});

test('a new name leaves the description that another member has written meanwhile', async () => {
  end = startChat(await network.join('demo'));
  listed({ id: 5, name: 'Nuit', description: 'Old', role: 'owner' });
  await open('ChatGroupInfo', { groupId: 5 });
  await press('Edit group');
  type('Group name', 'Night');
  act(() => handleIncoming(['CHAT', 'GROUP_UPDATED', '5', 'Nuit', 'New']));
  await press('Save');
  expect(sent('GROUP_UPDATE')).toEqual(['CHAT|GROUP_UPDATE|5|Night|New']);
});

test('a connection that was lost with the session asks to sign in again', async () => {
  server.reply(() => true, { success: false, msg: 'NOT_AUTHENTICATED' });
  await open('ChatList');
  await wait(6000);
  expect(screen.getByText('Session expired, please log in again.')).toBeOnTheScreen();
  expect(screen.queryByText('Retry')).toBeNull();
});

test('what a group lacks a connection for says so at once, and then that the session has ended', async () => {
  const release = server.hold(({ params }) => params.package === 'hotline');
  listed({ id: 5, name: 'Nuit', role: 'member' });
  await open('ChatGroupInfo', { groupId: 5 });
  await press('Leave group', 'Leave');
  expect(screen.getByText('Cannot contact server.')).toBeOnTheScreen();
  server.reply(() => true, { success: false, msg: 'NOT_AUTHENTICATED' });
  release();
  await wait(500);
  expect(screen.queryByText('Cannot contact server.')).toBeNull();
  expect(screen.getByText('Session expired, please log in again.')).toBeOnTheScreen();
});

const MEMBERS = ['owner', 'admin', 'member', 'member'].map((role, at) => ({
  userid: 10 + at,
  subuserid: 0,
  role,
  displayName: at < 3 ? `Person ${at}` : '',
  company: at < 3 ? '' : 'Gardiens Njoya',
}));

test.each([
  ['owner', ['Edit group', 'Remove: Person 2', 'Remove: Gardiens Njoya', 'Leave group', 'Delete group']],
  ['admin', ['Edit group', 'Remove: Person 2', 'Remove: Gardiens Njoya', 'Leave group']],
  ['member', ['Leave group']],
  [undefined, ['Leave group']],
])('the role "%s" can do what it may', async (role, ways) => {
  if (role) listed({ id: 5, name: 'Nuit', role });
  handleIncoming(['CHAT', 'GROUP_MEMBERS_DONE', '5', JSON.stringify(MEMBERS)]);
  await open('ChatGroupInfo', { groupId: 5 });
  const offered = screen.getAllByRole('button').map(({ props }) => props.accessibilityLabel as string | undefined);
  expect(offered.filter((name) => /group$|^Remove/.test(name ?? '') && name !== 'New group')).toEqual(ways);
  expect(screen.queryAllByText('Add member')).toHaveLength(role === 'owner' || role === 'admin' ? 1 : 0);
  server.offline = true;
  // Nothing is done without a connection, and nobody is told that it was.
  await press('Leave group', 'Leave');
  expect(screen.getAllByText('Cannot contact server.').length).toBeGreaterThan(0);
  expect(screen.getByText('Group info')).toBeOnTheScreen();
});
