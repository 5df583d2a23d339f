import { appState } from './index';

/** Ends when the user comes back to the application the next time. */
export const nextReturn = () =>
  new Promise<void>((done) => {
    const stop = appState.subscribe((phase) => {
      if (phase !== 'active') return;
      stop();
      done();
    });
  });

/** Android opens no installer and no share sheet for an application that the user has left. */
export const inForeground = async () => {
  if (appState.current() !== 'active') await nextReturn();
};
