/*
 * Offers the paperclip that opens the photo sheet and passes the chosen file to the caller, who
 * does the upload. While busy is true a spinner takes the paperclip's place, so the sheet cannot
 * be opened anew from here. The sheet stays mounted in both states.
 */
import { useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { IconButton, useTones } from '@/kit';
import { PhotoSheet } from '@/kit/sheets/photo_sheet';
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
  // A pick does not change this flag by itself: it goes back to false when the sheet calls
  // onClose.
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      {busy ? (
        <View accessible accessibilityRole="progressbar" accessibilityLabel={t('Uploading...')} style={styles.busy}>
          <ActivityIndicator aria-hidden size="small" color={tint} />
        </View>
      ) : (
        <IconButton glyph="paperclip1" label="Attach a file" onPress={() => setOpen(true)} />
      )}
      <PhotoSheet
        visible={isOpen}
        title={t('Attach a file')}
        photo={PHOTO}
        videos
        onPick={onPick}
        onClose={() => setOpen(false)}
      />
    </>
  );
}

const styles = StyleSheet.create({
  busy: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
});
