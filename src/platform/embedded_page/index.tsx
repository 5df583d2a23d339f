import { NativePage } from '../web_view/native_page';
import type { EmbeddedPageProps } from './types';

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
      }}
    />
  );
}
