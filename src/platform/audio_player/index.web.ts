/*
 * Plays through the browser's audio element and reports its events until the playback has ended,
 * been stopped or failed.
 */
import type { PlayAudio } from './types';

export const playAudio: PlayAudio = (url, { onDuration, onPosition, onEnd, onError }) => {
  const player = new Audio(url);
  let ended = false;
  const end = () => {
    ended = true;
    player.pause();
    player.removeAttribute('src');
  };
  const fail = () => {
    // One failure can arrive twice, as an error event and as a rejected play(). Stopping early
    // also rejects a pending play(), which is no error to report.
    if (ended) return;
    end();
    onError();
  };
  // What a browser records itself has no length in its file.
  player.ondurationchange = () => Number.isFinite(player.duration) && onDuration(player.duration);
  player.ontimeupdate = () => !ended && onPosition(player.currentTime);
  player.onended = () => {
    if (ended) return;
    end();
    onEnd();
  };
  player.onerror = fail;
  player.play().catch(fail);
  return end;
};
