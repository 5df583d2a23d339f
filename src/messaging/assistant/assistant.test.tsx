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
  ['that does not arrive', () => (server.demo.faults.calls['TaxiChatbot/send'] = 'dropping')],
  ['whose answer says nothing', () => server.reply(task('send'), { success: true })],
])('a question %s stands ready to be asked again', async (_, fail) => {
  await open();
  fail();
  type(ENTRY, 'Hello');
  await press('Send');
  await wait(70_000);
  expect(screen.getByText(NO_ANSWER)).toBeTruthy();
  expect(screen.getByLabelText(ENTRY).props.value).toBe('Hello');
  expect(button('Send')).toBeEnabled();
});

test.each([
  ['at once', false],
  ['before it is sent again', true],
])('a question whose answer was lost is looked for %s, and not asked twice', async (_, isCutOff) => {
  await open();
  server.demo.faults.calls = { 'TaxiChatbot/send': 'losing', ...(isCutOff && { 'TaxiChatbot/history': 'dropping' }) };
  type(ENTRY, 'Combien coûte une course ?');
  await press('Send');
  await wait(15_000);
  expect(screen.queryAllByText(NO_ANSWER)).toHaveLength(isCutOff ? 1 : 0);
  server.demo.faults.calls = {};
  if (isCutOff) await press('Send');
  expect(screen.getByText(/500 FCFA plus/)).toBeTruthy();
  expect(screen.getByLabelText(ENTRY).props.value).toBe('');
  expect(server.asked(task('send'))).toHaveLength(1);
});

test('without its history the conversation can go on', async () => {
  server.reply(task('history'), { success: false });
  await open();
  expect(screen.queryByText(/I am the Torvane/)).toBeNull();
  type(ENTRY, 'Hello');
  await press('Send');
  expect(screen.getByText('Hello! What can I do for you?')).toBeTruthy();
});
