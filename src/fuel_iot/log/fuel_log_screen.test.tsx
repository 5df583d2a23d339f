import { fireEvent, screen } from '@testing-library/react-native';

import { useDemoServer } from '@/core/testing';
import { show, wait } from '@/kit/testing';

import { FuelLogScreen } from './fuel_log_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

async function open(user: string) {
  await server.signIn(user);
  const event = { vindex: 101, tag: '', event_type: 'theft', volume_delta: -40, validated: 0 };
  server.reply(({ params }) => params.task === 'events', {
    rows: [
      { ...event, id: 1 },
      { ...event, id: '2' },
    ],
  });
  await show(<FuelLogScreen />);
  await wait(500);
}

const press = async (name: string) => {
  fireEvent.press(screen.getAllByRole('button', { name })[0]!);
  await wait(500);
};

test('a reviewed event no longer waits for review', async () => {
  server.reply(({ params }) => params.task === 'validate_event', { success: true });
  await open('demo');
  expect(screen.getByLabelText('To review: 2')).toBeTruthy();
  await press('Mark reviewed');
  expect(screen.getByLabelText('To review: 1')).toBeTruthy();
  expect(screen.getAllByText('Reviewed')).toHaveLength(1);
});

test('a deletion that found nothing has reached its end', async () => {
  server.reply(({ params }) => params.task === 'delete_event', { success: false, msg: 'There is no such event.' });
  await open('demo');
  await press('Delete');
  server.reply(({ params }) => params.task === 'events', { rows: [] });
  fireEvent.press(screen.getAllByRole('button', { name: 'Delete' }).at(-1)!);
  await wait(500);
  expect(screen.queryByText('There is no such event.')).toBeNull();
  expect(screen.getByText('No event')).toBeTruthy();
});

test('who may not change anything is told so, and the event stays as it is', async () => {
  await open('assistant');
  await press('Mark reviewed');
  expect(screen.getByText(/not change it/)).toBeTruthy();
  expect(screen.getByLabelText('To review: 2')).toBeTruthy();
});
