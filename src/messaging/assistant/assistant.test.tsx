import { screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { button, press, show, type, wait } from '@/kit/testing';

import type { DemoRequest } from '../../../demo_server/types';
import { ChatbotScreen } from './chatbot_screen';

const server = useDemoServer();
beforeEach(async () => {
  jest.useFakeTimers();
  await server.signIn();
});
afterEach(() => jest.useRealTimers());

const task = (name: string) => (request: DemoRequest) => request.params.task === name;
const ENTRY = 'Ask a question…';
const NO_ANSWER = 'Network error. Please try again.';

async function open() {
  await show(<ChatbotScreen />);
  await wait(100);
}

test('a question is asked in the name of who is signed in, and found again with its answer', async () => {
  await open();
  expect(screen.getByText(/I am the Torvane Taxi assistant/)).toBeTruthy();
  type(ENTRY, ' Combien coûte une course ? ');
  await press('Send');
  expect(screen.getByText(/500 FCFA plus/)).toBeTruthy();
  const [{ body, params }] = server.asked(task('send')) as [DemoRequest];
  expect(params.message).toBe('Combien coûte une course ?');
  expect(body).toContain('acc_token=');

  screen.unmount();
  await open();
  expect(screen.getByText('Combien coûte une course ?')).toBeTruthy();
  await press('Clear conversation', 'Clear');
  expect(screen.queryByText('Combien coûte une course ?')).toBeNull();
  expect(screen.getByText(/I am the Torvane Taxi assistant/)).toBeTruthy();
});

test.each([
  ['without an answer', () => void server.hold(task('send'))],
  ['with an answer that says nothing', () => server.reply(task('send'), { success: true })],
])('a question %s is asked once, and stands ready to be asked again', async (_, fail) => {
  await open();
  fail();
  type(ENTRY, 'Hello');
  await press('Send');
  await wait(70_000);
  expect(screen.getByText(NO_ANSWER)).toBeTruthy();
  expect(server.asked(task('send'))).toHaveLength(1);
  expect(screen.getByLabelText(ENTRY).props.value).toBe('Hello');
  expect(button('Send')).toBeEnabled();
});

test('without its history the conversation can go on', async () => {
  server.reply(task('history'), { success: false });
  await open();
  expect(screen.queryByText(/I am the Torvane/)).toBeNull();
  type(ENTRY, 'Hello');
  await press('Send');
  expect(screen.getByText('Hello! What can I do for you?')).toBeTruthy();
});
