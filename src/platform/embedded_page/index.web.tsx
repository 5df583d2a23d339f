import { View } from 'react-native';

import { FRAME_STYLE, useFrame } from '../web_view/browser/use_frame';
import type { EmbeddedPageProps } from './types';

/** For the user, in whose language the screen says it. */
const MISSING = { error: 'The page could not be loaded.' };

/** The pages are our own and stand in a frame of our own origin: a closed one would get no camera. */
export function EmbeddedPage({ page, style, onError, ...props }: EmbeddedPageProps) {
  // Run by the page's own clock, a script that fails leaves the application alone.
  const { frame, onLoad } = useFrame(props, (inside, script) => void inside.setTimeout(script));
  return (
    <View style={style}>
      <iframe
        ref={frame}
        title={props.accessibilityLabel ?? ''}
        allow="camera; autoplay"
        src={`/embedded/${page}.html`}
        style={FRAME_STYLE}
        onLoad={() => {
          // A frame keeps silent about a page that is missing.
          if (frame.current?.contentDocument?.querySelector('video')) onLoad();
          else onError?.(MISSING.error);
        }}
      />
    </View>
  );
}
