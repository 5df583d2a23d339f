/*
 * Runs `useTracking` against the demo server on fake timers, so that minutes of polling pass at
 * once. The tests steer visibility, connection and the order of replies, then compare the requests
 * counted by the server with what the hook shows.
 */
import { renderHook } from '@testing-library/react-native';

import { signedIn, useDemoServer } from '@/core/testing';
import { wait } from '@/kit/testing';

import { useTracking } from './tracking';

/**
 * Read at each call of the mocked hook, so a change takes effect with the next render; hence the
 * `rerender` after each assignment.
 */
let mockInView = true;
jest.mock('@/core/navigation/in_view', () => ({ useInView: () => mockInView }));

const server = useDemoServer();
/**
 * The part after the slash is 1 while nothing of the vehicle is shown yet, and 0 once a record is
 * held.
 */
const asked = () => server.asked('LocateGroups').map(({ params }) => `${params.id}/${params.isnew}`);

beforeEach(async () => {
  mockInView = true;
  jest.useFakeTimers();
  await server.signIn();
});
afterEach(() => jest.useRealTimers());

const open = (vindex: number) =>
  renderHook(({ id }: { id: number }) => useTracking(id), { initialProps: { id: vindex }, wrapper: signedIn() });

test('a vehicle is read every 5 s while it is looked at, and at once when one comes back to it', async () => {
  const { result, rerender, unmount } = open(101);
  await wait(10_000);
  // Reads at 0, 5 and 10 s.
  expect(asked()).toEqual(['101/1', '101/0', '101/0']);
  mockInView = false;
  rerender({ id: 101 });
  await wait(60_000);
  expect(asked()).toHaveLength(3);
  mockInView = true;
  rerender({ id: 101 });
  await wait(0);
  expect(asked().slice(3)).toEqual(['101/0']);
  server.offline = true;
  await wait(60_000);
  expect(result.current.vehicle?.vindex).toBe(101);
  unmount();
  // The client sends what got lost a second time.
  await wait(10_000);
  server.offline = false;
  await wait(60_000);
  // Still four after a minute online: unmounting ended the polling.
  expect(asked()).toHaveLength(4);
});

test('nothing of one vehicle shows for another, however late it comes', async () => {
  // Holds back the replies for 101, so that one arrives when 102 is already shown.
  const release = server.hold(({ params }) => params.id === '101');
  const { result, rerender } = open(101);
  await wait(0);
  rerender({ id: 102 });
  await wait(0);
  expect(result.current.vehicle?.vindex).toBe(102);
  release();
  await wait(0);
  expect(result.current.vehicle?.vindex).toBe(102);
  rerender({ id: 999_999 });
  // Checked before any wait: the old vehicle must vanish in the very render that changes the id.
  expect(result.current.vehicle).toBeUndefined();
  await wait(0);
  expect(result.current.missing).toBe('unknown');
});

test('a vehicle that could not be read at first shows once the server answers', async () => {
  server.offline = true;
  const { result } = open(101);
  await wait(4000);
  // A failed reading doesn't tell whether the vehicle exists, so it isn't 'unknown'.
  expect(result.current).toMatchObject({ missing: 'unreachable' });
  server.offline = false;
  await wait(5000);
  expect(result.current.vehicle?.vindex).toBe(101);
});
