import type { Network } from './types';

const report = () => ({ connected: navigator.onLine, internetReachable: undefined });

/** The browser's own word. It says so at once, where its measures of a connection change late or not at all. */
export const network: Network = {
  fetch: async () => report(),
  subscribe(listener) {
    const tell = () => listener(report());
    tell();
    window.addEventListener('online', tell);
    window.addEventListener('offline', tell);
    return () => {
      window.removeEventListener('online', tell);
      window.removeEventListener('offline', tell);
    };
  },
};
