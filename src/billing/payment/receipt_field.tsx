import { useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { Button, IconButton, ListRow, UI_GLYPHS, useTones } from '@/kit';
import { FieldFrame } from '@/kit/fields/field_frame';
import { PhotoSheet } from '@/kit/sheets/photo_sheet';
import type { PickedFile } from '@/platform/photo_picker/types';

/** The figures of a receipt stay readable, and a bad network takes it within seconds. */
const PHOTO = { quality: 0.7, longest: 1600 };

interface ReceiptFieldProps {
  value: PickedFile | undefined;
  onChange: (receipt: PickedFile | undefined) => void;
}

/** A photo of the paper that proves the payment. */
export function ReceiptField({ value, onChange }: ReceiptFieldProps) {
  const t = useT();
  const { colors } = useTones();
  const [isAsking, setAsking] = useState(false);
  return (
    <FieldFrame label="Receipt">
      {value ? (
        <View style={[styles.receipt, { borderColor: colors.border }]}>
          <ListRow
            title={value.name || t('Receipt')}
            subtitle={value.size ? `${Math.round(value.size / 1024)} KB` : undefined}
            left={
              // Android would otherwise hold the photo in its full size.
              <Image aria-hidden source={{ uri: value.uri }} resizeMethod="resize" style={styles.picture} />
            }
            right={<IconButton glyph={UI_GLYPHS.close} size={14} label="Remove" onPress={() => onChange(undefined)} />}
          />
        </View>
      ) : (
        <Button
          title={t('Add receipt')}
          variant="secondary"
          icon={<Icon glyph="camera" size={16} color={colors.text} />}
          onPress={() => setAsking(true)}
        />
      )}
      <PhotoSheet
        visible={isAsking}
        title={t('Add receipt')}
        photo={PHOTO}
        onPick={onChange}
        onClose={() => setAsking(false)}
      />
    </FieldFrame>
  );
}

const styles = StyleSheet.create({
  receipt: { borderWidth: 1, borderRadius: 10, overflow: 'hidden' },
  picture: { width: 40, height: 40, borderRadius: 6 },
});
