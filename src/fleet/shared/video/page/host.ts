/** What both pages have in common: the application around them, and the functions that it calls in them. */
declare global {
  interface Window {
    ReactNativeWebView?: { postMessage(message: string): void };
    setMuted(muted: unknown): void;
    setDar(ratio: string | null): void;
  }
}

export interface PageMessage {
  type: 'load' | 'error' | 'streamlost' | 'retry' | 'still';
  message?: string;
  /** Of "still": false once the picture moves again. */
  still?: boolean;
  reason?: 'nofirstframe' | 'frozen' | 'error';
  count?: number;
}

export const video = document.getElementById('video') as HTMLVideoElement;

export function post(message: PageMessage) {
  attempt(() => window.ReactNativeWebView?.postMessage(JSON.stringify(message)));
}

/** For steps whose failure must not stop the page. */
export function attempt(step: () => unknown) {
  try {
    step();
  } catch {
    // The picture matters more than this step.
  }
}
