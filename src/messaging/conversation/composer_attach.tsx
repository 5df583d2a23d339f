import { useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { IconButton, ListRow, Sheet, useTones } from '@/kit';
import { pickMedia, takePhoto } from '@/platform/photo_picker';
import type { PickedFile } from '@/platform/photo_picker/types';

/** Large enough to read a document by, and small enough for a bad network. */
const PHOTO = { quality: 0.85, longest: 1600 };

interface AttachButtonProps {
  /** A file is on its way. */
  busy: boolean;
  onPick: (file: PickedFile) => void;
}

export function AttachButton({ busy, onPick }: AttachButtonProps) {
  const t = useT();
  const { tint } = useTones();
  const [isOpen, setOpen] = useState(false);
  const pickWith = (pick: () => Promise<PickedFile[]>) => () => {
    setOpen(false);
    // A refused camera brings no file, and needs no words: the phone has just asked.
    pick().then(
      ([file]) => file && onPick(file),
      () => undefined,
    );
  };
  return (
    <>
      {busy ? (
        <View accessible accessibilityRole="progressbar" accessibilityLabel={t('Uploading...')} style={styles.busy}>
          <ActivityIndicator aria-hidden size="small" color={tint} />
        </View>
      ) : (
        <IconButton glyph="paperclip1" label="Attach a file" onPress={() => setOpen(true)} />
      )}
      <Sheet visible={isOpen} onClose={() => setOpen(false)} title={t('Attach a file')} scroll={false}>
        <ListRow
          glyph="images"
          title={t('Gallery')}
          onPress={pickWith(() => pickMedia({ ...PHOTO, limit: 1, videos: true }))}
        />
        <ListRow glyph="camera" title={t('Camera')} onPress={pickWith(() => takePhoto(PHOTO))} />
      </Sheet>
    </>
  );
}

const styles = StyleSheet.create({
  busy: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
});
