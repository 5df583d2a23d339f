/*
 * Leaves playback to the video element itself and posts load or error; both listeners are in place
 * before the source is set.
 */
import { attempt, post, video } from './host';

declare const settings: { url: string; muted: boolean };

window.setMuted = (muted) => attempt(() => (video.muted = Boolean(muted)));
window.setDar = () => undefined;

video.addEventListener('loadeddata', () => post({ type: 'load' }));
video.addEventListener('error', () => post({ type: 'error', message: 'Lecture impossible' }));
video.muted = settings.muted;
video.src = settings.url;
