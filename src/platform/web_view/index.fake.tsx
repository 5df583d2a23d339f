import { useImperativeHandle } from 'react';
import { View } from 'react-native';

import type { WebViewProps } from './types';

/** Every script that a screen ran in a page, newest last. Tests empty it. */
export const ranScripts: string[] = [];

/** Holds the page's properties, so that a test can read `html` and fire `message`, `loadEnd` and `error`. */
export function WebView({ ref, ...props }: WebViewProps) {
  useImperativeHandle(ref, () => ({ run: (script) => void ranScripts.push(script) }));
  return <View {...props} />;
}
