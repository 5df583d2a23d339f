import { createAudioPlayer } from 'expo-audio';

import type { PlayAudio } from './types';

export const playAudio: PlayAudio = (url, { onDuration, onPosition, onEnd, onError }) => {
  const player = createAudioPlayer(url, { updateInterval: 250 });
  let begun = false;
  let ended = false;
  const end = () => {
    if (ended) return;
    ended = true;
    subscription.remove();
    // Gives other applications their sound back, which the next two don't.
    player.pause();
    // Only makes the library forget it …
    player.remove();
    // … and this ends it, also while it is still loading.
    player.release();
  };
  const subscription = player.addListener('playbackStatusUpdate', (status) => {
    if (ended) return;
    if (status.isLoaded && !begun) {
      // Not earlier: this silences other applications, and only one that has sounded gives them their sound back.
      begun = true;
      player.play();
    }
    if (status.duration) onDuration(status.duration);
    if (status.error) {
      end();
      onError();
    } else if (status.didJustFinish) {
      end();
      onEnd();
    } else if (status.playing) onPosition(status.currentTime);
  });
  return end;
};
