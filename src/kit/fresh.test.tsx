import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';

import { useOpenForm } from '@/core/state/fresh';
import { useLoad } from '@/core/state/load';
import { appState } from '@/platform/app_state/index.fake';

import { fakeNavigation, wait } from './testing';

const MINUTE = 60_000;

beforeEach(() => jest.useFakeTimers({ now: new Date('2027-01-05T12:00:00') }));
afterEach(() => jest.useRealTimers());

/** How often it is read; each answer takes so many ms. */
async function opened({ takes = 100, once = false, withForm = false } = {}) {
  const { Provider, setFocused } = fakeNavigation();
  const asked: string[] = [];
  const seen = new Set<boolean>();
  const read = () =>
    new Promise<number>((done) => {
      asked.push(new Date().toTimeString().slice(0, 5));
      setTimeout(() => done(asked.length), takes);
    });
  const Form = () => {
    useOpenForm();
    return null;
  };
  const { result } = renderHook(
    () => {
      const loaded = useLoad('list', read, { once });
      if (loaded.data) seen.add(loaded.loading);
      return loaded;
    },
    {
      wrapper: ({ children }: { children: ReactNode }) => (
        <Provider>
          {withForm && <Form />}
          {children}
        </Provider>
      ),
    },
  );
  await wait(takes);
  return { asked, seen, result, setFocused };
}

const away = async (ms: number) => {
  act(() => appState.change('background'));
  jest.setSystemTime(Date.now() + ms);
  act(() => appState.change('active'));
  await wait(200);
};

test.each([
  { name: 'a glance at another window', ms: 30_000, reads: 1 },
  { name: 'a break', ms: 2 * MINUTE, reads: 2 },
  { name: 'a clock that was put back', ms: -MINUTE, reads: 2 },
  { name: 'a break, where it is read once', ms: 60 * MINUTE, once: true, reads: 1 },
  { name: 'a break, below an open form', ms: 60 * MINUTE, withForm: true, reads: 1 },
])('after $name: $reads', async ({ ms, reads, ...page }) => {
  const { asked, seen, result } = await opened(page);
  await away(ms);
  expect(asked).toHaveLength(reads);
  expect(result.current.data).toBe(reads);
  expect([...seen]).toEqual([false]);
});

test('who stays sees it read again now and then, more seldom on a slow line, and at once on another day', async () => {
  const quick = await opened();
  await wait(16 * MINUTE);
  expect(quick.asked).toEqual(['12:00', '12:05', '12:10', '12:15']);
  const slow = await opened({ takes: 6000 });
  await wait(45 * MINUTE);
  expect(slow.asked).toHaveLength(2);
  jest.setSystemTime(new Date('2027-01-05T23:59:50'));
  slow.asked.length = 0;
  await wait(MINUTE + 10_000);
  expect(slow.asked).toHaveLength(1);
});

test('a page below another one rests', async () => {
  const { asked, setFocused } = await opened();
  act(() => setFocused(false));
  await wait(60 * MINUTE);
  expect(asked).toHaveLength(1);
  act(() => setFocused(true));
  await wait(200);
  expect(asked).toHaveLength(2);
});
