/*
 * Runs the conversation screen against a demo server, a fake recorder and a fake photo library, on
 * a clock that the tests move by hand. `open` joins the server, starts the chat and shows the
 * screen; `go` then swaps the route's parameters under it, and `texts` reads from the store what a
 * conversation holds. Several tests turn on that swap: what was begun in one conversation must
 * stay with it or end, and not turn up in the next.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, screen } from '@testing-library/react-native';

import { navigationRef, type ScreenProps } from '@/core/navigation/navigation';
import { createStore, useStore } from '@/core/state/store';
import { useDemoServer } from '@/core/testing';
import { button, press, show, type, wait } from '@/kit/testing';
import { photoLibrary } from '@/platform/photo_picker/index.fake';
import { voiceRecorder } from '@/platform/voice_recorder/index.fake';

import { startChat } from '../chat/connection';
import { setReplyTo } from '../chat/sending';
import { getChatState, put } from '../chat/store';
import { useChatNetwork } from '../testing';
import { ChatConversationScreen } from './chat_conversation_screen';

const server = useDemoServer();
const network = useChatNetwork(server);
const FIELD = 'Type a message...';
const PHOTO = { uri: 'blob:garden', name: 'garden.jpg', type: 'image/jpeg', size: 10 };
/**
 * Replaced in `open` by the function that ends the chat, so that `afterEach` can call it however
 * the test went.
 */
let end = () => {};

beforeEach(() => {
  jest.useFakeTimers();
  voiceRecorder.reset();
  photoLibrary.media = [PHOTO];
});
// The chat is ended first; five seconds on the fake clock then let waiting timers run out before
// the real ones return.
afterEach(async () => {
  end();
  await jest.advanceTimersByTimeAsync(5000);
  jest.useRealTimers();
});

type Params = ScreenProps<'ChatConversation'>['route']['params'];
const DISPATCHER = { userid: 100, subuserid: 8 };
const PARTNER = { userid: 50, subuserid: 0 };

const Stack = createNativeStackNavigator();
/** The route stays, and a pressed notification changes its parameters. */
const params = createStore<Params>(DISPATCHER);
function Route() {
  // The screen takes nothing but `route` from its props, so the cast leaves out the rest.
  const route = { params: useStore(params) };
  return <ChatConversationScreen {...({ route } as ScreenProps<'ChatConversation'>)} />;
}
async function go(next: Params) {
  act(() => params.set(next));
  await wait(500);
}

async function open() {
  end = startChat(await network.join('demo'));
  // `params` outlives a test and has to be set back. Below, a first screen lies beneath the chat
  // so that "Back" has somewhere to lead.
  params.set(DISPATCHER);
  await show(
    <NavigationContainer ref={navigationRef} initialState={{ routes: [{ name: 'Before' }, { name: 'Chat' }] }}>
      <Stack.Navigator screenOptions={{ headerShown: false }}>
        <Stack.Screen name="Before">{() => null}</Stack.Screen>
        <Stack.Screen name="Chat" component={Route} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
  await wait(500);
}
const texts = (key: string) => (getChatState().messages[key] ?? []).map(({ message }) => message);

test('nothing that was begun in one conversation stands in the next, and what was typed waits for the user', async () => {
  await open();
  expect(screen.getByRole('header', { name: 'Dispatcher' })).toBeTruthy();
  act(() => setReplyTo(getChatState().messages['100:8']!.at(-1)));
  type(FIELD, 'Pour le dispatcher');
  await wait(100);
  expect(screen.getByText('You')).toBeTruthy();

  await go(PARTNER);
  expect(screen.getByLabelText(FIELD).props.value).toBe('');
  expect(screen.queryByText('You')).toBeNull();
  type(FIELD, 'Pour le partenaire');
  await press('Send');
  expect(texts('50:0').at(-1)).toBe('Pour le partenaire');
  expect(getChatState().messages['50:0']!.at(-1)!.replyTo).toBeUndefined();

  await go(DISPATCHER);
  expect(screen.getByLabelText(FIELD).props.value).toBe('Pour le dispatcher');
  await press('Send');
  // Draft and reply have both waited while the partner was written to; `replyTo: {}` asks nothing
  // about the fields of the reply.
  expect(getChatState().messages['100:8']!.at(-1)).toMatchObject({ message: 'Pour le dispatcher', replyTo: {} });
  expect(screen.getByLabelText(FIELD).props.value).toBe('');
});

test('a file goes to the conversation that it was chosen for, whatever is on screen by then', async () => {
  await open();
  // Holds back the upload until `release`, so that the conversation can change while the file is
  // on its way.
  const release = server.hold(({ params }) => params.plug === 'ChatUpload');
  await press('Attach a file', 'Gallery');
  expect(screen.getByLabelText('Uploading...')).toBeTruthy();
  await go(PARTNER);
  expect(screen.queryByLabelText('Uploading...')).toBeNull();
  release();
  await wait(500);
  expect(texts('100:8').at(-1)).toMatch(/^\[image:.*:garden\.jpg\]$/);
  expect(texts('50:0').join()).not.toContain('garden');
});

test('files that find no network wait for the user, one after the other, to be sent again', async () => {
  await open();
  server.offline = true;
  await press('Attach a file', 'Camera', 'Voice message', 'Send');
  await wait(3000);
  // A stray touch beside the dialog.
  fireEvent.press(screen.getAllByTestId('backdrop', { includeHiddenElements: true }).at(-1)!);
  await wait(500);
  server.offline = false;
  // Each failed file has its own question, one after the other, and the touch on the backdrop has
  // dismissed neither. The photo, chosen first, also arrives first.
  await press('Retry', 'Retry');
  expect(texts('100:8').slice(-2).join()).toMatch(/garden\.jpg.*voice_/);
});

test('a voice note ends with the screen, is sent once, and a second press during its start does nothing', async () => {
  await open();
  // Pressed twice with no wait between, so the second press meets a start still under way; `begun`
  // counts a single recording further down.
  fireEvent.press(button('Voice message'));
  fireEvent.press(button('Voice message'));
  await wait(100);
  // 65,400 ms are rounded down to 65 seconds: one minute and five.
  act(() => voiceRecorder.running?.(65_400));
  expect(screen.getByText('1:05')).toBeTruthy();
  // The end of a double tap on the microphone.
  await press('Send');
  expect(screen.getByText('1:05')).toBeTruthy();
  await wait(500);
  await press('Send');
  expect(texts('100:8').at(-1)).toMatch(/^\[audio:.*:voice_\d+\.m4a\]$/);
  expect(voiceRecorder.begun).toBe(1);

  const before = texts('100:8').length;
  // Without a wait here, the conversation changes while the recorder is still starting. The note
  // must end all the same, and the dispatcher gets nothing.
  fireEvent.press(button('Voice message'));
  await go(PARTNER);
  expect(voiceRecorder.running).toBeUndefined();
  expect(screen.getByLabelText(FIELD)).toBeTruthy();
  await press('Voice message', 'Cancel');
  expect(voiceRecorder.running).toBeUndefined();
  expect(texts('100:8')).toHaveLength(before);

  // Going back during a recording asks first: "Cancel" stays and records on, "Leave" ends both the
  // note and the screen.
  await press('Voice message', 'Back', 'Cancel');
  expect(voiceRecorder.running).toBeDefined();
  await press('Back', 'Leave');
  expect(voiceRecorder.running).toBeUndefined();
  expect(screen.queryByLabelText(FIELD)).toBeNull();
});

test('without the right to the microphone nothing is recorded, and the user is told', async () => {
  await open();
  voiceRecorder.allowed = false;
  await press('Voice message');
  expect(screen.getByText('Permission denied.')).toBeTruthy();
});

test('somebody is seen typing for three seconds, and the messages of a contact are searched', async () => {
  const other = network.visit('dispatcher');
  await open();
  expect(screen.getByText('online')).toBeTruthy();
  other.say('CHAT|TYPING|100|0');
  await wait(100);
  expect(screen.getByText('typing...')).toBeTruthy();
  await wait(3000);
  expect(screen.getByText('online')).toBeTruthy();

  await press('More', 'Search in conversation');
  type('Search in conversation...', 'vidange');
  await wait(1000);
  expect(screen.getAllByText(/vidange/).length).toBeGreaterThan(5);
  type('Search in conversation...', 'zzzz');
  await wait(1000);
  expect(screen.getByText('No result.')).toBeTruthy();
  await press('Close');
  expect(screen.queryByText('No result.')).toBeNull();
});

test('nothing can be written in a group that the user has been taken out of', async () => {
  await open();
  const [groupId = 0] = Object.keys(getChatState().groups).map(Number);
  await go({ groupId });
  expect(screen.getByLabelText(FIELD)).toBeTruthy();
  // The field seen above shows that the group was held. The notice must therefore come at once,
  // without waiting for the connection to be "ready", which takes longer than the time given here.
  act(() => put('groups', groupId, undefined));
  await wait(100);
  expect(screen.getByText('You are no longer in this group.')).toBeTruthy();
  expect(screen.queryByLabelText(FIELD)).toBeNull();
});

test('a group with a contact is made once, and is offered', async () => {
  await open();
  await press('More', 'New group with this contact');
  expect(screen.getByText('New group')).toBeTruthy();
  expect(screen.getByText(/, Dispatcher$/)).toBeTruthy();
  expect(button('Open it')).toBeTruthy();
  await press('Close');
  // With the connection gone the second attempt fails and leaves nothing behind: the two groups
  // counted below are the one from the start and the one just made.
  act(() => network.drop());
  await press('More', 'New group with this contact');
  expect(screen.getByText('Cannot contact server.')).toBeTruthy();
  expect(Object.keys(getChatState().groups)).toHaveLength(2);
});
