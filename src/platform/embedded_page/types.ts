import type { ReactNode, Ref } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

import type { WebViewHandle } from '../web_view/types';

/** A page of our own that ships with the application, with the libraries and models that it needs. */
export type EmbeddedPageName = 'drive_camera' | 'black_box' | 'detector' | 'fatigue' | 'face';

export interface EmbeddedPageProps {
  ref?: Ref<WebViewHandle>;
  /** Another name, or another React `key`, throws the page away and loads a new one. */
  page: EmbeddedPageName;
  style?: StyleProp<ViewStyle>;
  accessibilityLabel?: string;
  /** Each message that this very page posts, as its text. */
  onMessage?: (message: string) => void;
  onError?: (description: string) => void;
}

export interface EmbeddedPageModule {
  /**
   * It gets the camera without another question, so ask for that (`platform/camera`) before it is drawn.
   */
  EmbeddedPage: (props: EmbeddedPageProps) => ReactNode;
}
