import type { AskCameraPermission } from './types';

export const askCameraPermission: AskCameraPermission = async () => {
  const known = await navigator.permissions?.query({ name: 'camera' }).catch(() => undefined);
  // Opening one only to ask would take it from a page that films.
  if (known && known.state !== 'prompt') return known.state === 'granted';
  try {
    const stream = await navigator.mediaDevices.getUserMedia({ video: true });
    for (const track of stream.getTracks()) track.stop();
    return true;
  } catch (error) {
    // One that is missing or busy is not refused: the page that needs it says so.
    return !(error instanceof DOMException && error.name === 'NotAllowedError');
  }
};
