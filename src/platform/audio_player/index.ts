import { createAudioPlayer } from 'expo-audio';

import type { PlayAudio } from './types';

export const playAudio: PlayAudio = (url, { onDuration, onPosition, onEnd, onError }) => {
  const player = createAudioPlayer(url, { updateInterval: 250 });
  let ended = false;
  const end = () => {
    if (ended) return;
    ended = true;
    subscription.remove();
    // Gives other applications their sound back, which the next two don't.
    player.pause();
    // Only makes the library forget it …
    player.remove();
    // … and this ends it: otherwise one that is still loading would begin to sound.
    player.release();
  };
  const subscription = player.addListener('playbackStatusUpdate', (status) => {
    if (ended) return;
    if (status.duration) onDuration(status.duration);
    if (status.error) {
      end();
      onError();
    } else if (status.didJustFinish) {
      end();
      onEnd();
    } else if (status.playing) onPosition(status.currentTime);
  });
  player.play();
  return end;
};
