import { useEffect, useImperativeHandle, useRef, type Ref } from 'react';

import type { WebViewHandle } from '../types';

interface FrameProps {
  ref?: Ref<WebViewHandle>;
  startScript?: string;
  onMessage?: (message: string) => void;
  onLoadEnd?: () => void;
}

export const FRAME_STYLE = { border: 0, flex: 1, width: '100%', height: '100%' };

/** The frame that a page stands in: its scripts wait for the page, and only this page's own messages count. */
export function useFrame(props: FrameProps, send: (page: Window, script: string) => void) {
  const frame = useRef<HTMLIFrameElement>(null);
  const loaded = useRef(false);
  const early = useRef<string[]>([]);

  const run = (script: string) => {
    if (frame.current?.contentWindow) send(frame.current.contentWindow, script);
  };
  useImperativeHandle(props.ref, () => ({
    run(script) {
      if (loaded.current) run(script);
      else early.current.push(script);
    },
  }));

  const { onMessage } = props;
  useEffect(() => {
    const listen = (event: MessageEvent<unknown>) => {
      // Any window can post to this one; only this page's own words count.
      if (!frame.current?.contentWindow || event.source !== frame.current.contentWindow) return;
      const { data } = event;
      if (typeof data === 'object' && data !== null && 'page' in data && typeof data.page === 'string') {
        onMessage?.(data.page);
      }
    };
    window.addEventListener('message', listen);
    return () => window.removeEventListener('message', listen);
  }, [onMessage]);

  const onLoad = () => {
    loaded.current = true;
    if (props.startScript) run(props.startScript);
    early.current.splice(0).forEach(run);
    props.onLoadEnd?.();
  };
  return { frame, onLoad };
}
