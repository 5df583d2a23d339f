import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { pickMedia, takePhoto } from '@/platform/photo_picker';
import type { PhotoOptions, PickedFile } from '@/platform/photo_picker/types';

import { ListRow } from '../lists/rows';
import { Sheet } from './sheet';

interface PhotoSheetProps {
  visible: boolean;
  title: string;
  photo: PhotoOptions;
  /** Films can be chosen too. */
  videos?: boolean;
  onPick: (file: PickedFile) => void;
  onClose: () => void;
}

/** Asks where one photo comes from, and gives it. */
export function PhotoSheet({ photo, videos, onPick, ...sheet }: PhotoSheetProps) {
  const t = useT();
  const pickWith = (pick: () => Promise<PickedFile[]>) => () => {
    sheet.onClose();
    // A refused camera brings no file, and needs no words: the phone has just asked.
    pick().then(
      ([file]) => file && onPick(file),
      () => Alert.alert(t('Error'), t('Photo could not be added')),
    );
  };
  return (
    <Sheet {...sheet} scroll={false}>
      <ListRow
        glyph="images"
        title={t('Gallery')}
        onPress={pickWith(() => pickMedia({ ...photo, limit: 1, videos }))}
      />
      <ListRow glyph="camera" title={t('Camera¦take a photo')} onPress={pickWith(() => takePhoto(photo))} />
    </Sheet>
  );
}
