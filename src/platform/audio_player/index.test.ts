/*
 * Tests the real player over a mocked audio library: calls to it are noted in order, and its
 * status reports are sent by hand.
 */
import type { PlayAudio, PlayerEvents } from './types';

/**
 * Jest lifts the mock above these lines and lets it use outer variables only if their names begin
 * with "mock".
 */
const mockCalls: string[] = [];
/**
 * Holds the listener of the newest player; an earlier one can no longer be reached.
 */
let mockReport = (_status: object) => {};
jest.mock('expo-audio', () => ({
  createAudioPlayer: () => ({
    addListener(_name: string, listener: typeof mockReport) {
      mockReport = listener;
      return { remove: () => undefined };
    },
    ...Object.fromEntries(['play', 'pause', 'remove', 'release'].map((call) => [call, () => mockCalls.push(call)])),
  }),
}));
const { playAudio } = jest.requireActual<{ playAudio: PlayAudio }>('./index.ts');

// Emptied in place, as the mock keeps writing to this same array.
beforeEach(() => void mockCalls.splice(0));
const start = () => {
  const events: PlayerEvents = { onDuration: jest.fn(), onPosition: jest.fn(), onEnd: jest.fn(), onError: jest.fn() };
  return { events, end: playAudio('https://fleet.example/a.m4a', events) };
};

test('what is paused falls silent at once, and tells nothing any more', () => {
  const { events, end } = start();
  mockReport({ isLoaded: true });
  end();
  mockReport({ playing: true, currentTime: 2, didJustFinish: true });
  end();
  // The library's own "remove" leaves it playing.
  expect(mockCalls).toEqual(['play', 'pause', 'remove', 'release']);
  expect(events.onEnd).not.toHaveBeenCalled();
});

test("what never sounds doesn't silence the user's music", () => {
  const { events } = start();
  mockReport({ isLoaded: false, error: 'Not found' });
  // From here on reports go to this second player, which has already ended and must not start when
  // it turns out to be loaded.
  start().end();
  mockReport({ isLoaded: true });
  expect(mockCalls).not.toContain('play');
  expect(events.onError).toHaveBeenCalledTimes(1);
});
