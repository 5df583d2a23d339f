import { Image, StyleSheet, View } from 'react-native';

import { usePageWindow } from '@/core/dialogs/open_windows';
import { Backdrop, Overlay } from '@/core/dialogs/overlay';
import { useT } from '@/core/i18n';
import { centred, Text, UI_GLYPHS } from '@/kit';

import { RoundButton, Veil } from '../../frame/overlays';
import { titleOf } from '../entries';
import { Stage, Unplayable, useAttempts, ViewerBar, type ViewerProps } from './parts';

export function ImageViewer(props: ViewerProps) {
  const { entry, onClose } = props;
  const t = useT();
  usePageWindow();
  const { address, loading, failed, onLoad, onError } = useAttempts(entry);
  return (
    <Overlay dark label={titleOf(entry)} onClose={onClose}>
      <Stage>
        <View style={[styles.top, centred]}>
          <RoundButton glyph={UI_GLYPHS.back} label="Back" onPress={onClose} />
          <Text role="heading" numberOfLines={1} weight="semibold" tone="white" style={styles.rest}>
            {entry.filename}
          </Text>
        </View>
        <View style={styles.rest}>
          {failed ? (
            <Unplayable text={t('Loading failed')} />
          ) : (
            <Image
              key={address}
              accessibilityLabel={titleOf(entry)}
              source={{ uri: address }}
              resizeMode="contain"
              onLoad={onLoad}
              onError={onError}
              style={StyleSheet.absoluteFill}
            />
          )}
          {loading && <Veil />}
          <Backdrop onPress={onClose} />
        </View>
        <ViewerBar {...props} address={address} />
      </Stage>
    </Overlay>
  );
}

const styles = StyleSheet.create({
  top: { flexDirection: 'row', alignItems: 'center', gap: 4, padding: 4, paddingRight: 16 },
  rest: { flex: 1, minWidth: 0 },
});
