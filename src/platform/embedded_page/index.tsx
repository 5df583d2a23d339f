import { NativePage } from '../web_view/native_page';
import type { EmbeddedPageName, EmbeddedPageProps } from './types';

/** The others need the graphics chip: to show and record what they film, or to find the points of a face. */
const DRAWN_IN_SOFTWARE: readonly EmbeddedPageName[] = ['detector', 'face'];

export function EmbeddedPage({ page, ...props }: EmbeddedPageProps) {
  return (
    <NativePage
      {...props}
      settings={{
        source: { uri: `file:///android_asset/embedded/${page}.html` },
        // The pages read their models from beside them. No page from elsewhere ever gets these three.
        allowFileAccess: true,
        allowFileAccessFromFileURLs: true,
        allowUniversalAccessFromFileURLs: true,
        geolocationEnabled: false,
        setSupportMultipleWindows: false,
        overScrollMode: 'never',
        androidLayerType: DRAWN_IN_SOFTWARE.includes(page) ? 'software' : 'hardware',
      }}
    />
  );
}
