import { useState, type ReactNode } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { centred, Text, TONES, UI_GLYPHS } from '@/kit';
import { useInsets } from '@/kit/frame/insets';

import { RoundButton } from '../../frame/overlays';
import { CAMERA_COLORS } from '../../kit';
import type { CameraFileEntry } from '../entries';
import type { FileActions } from '../file_actions';
import { DOWNLOAD, SHARE } from '../look';
import { addressesOf, storedSource } from '../sources';

export interface ViewerProps {
  entry: CameraFileEntry;
  /** It is being saved or shared. */
  busy: boolean;
  actions: FileActions;
  onClose: () => void;
}

/** Goes through a file's addresses until one of them shows. An address may report its failure more than once. */
export function useAttempts(entry: CameraFileEntry) {
  const addresses = addressesOf(entry);
  const [failures, setFailures] = useState(0);
  const [loaded, setLoaded] = useState<string>();
  const attempt = Math.min(failures, addresses.length - 1);
  const address = addresses[attempt] ?? '';
  const failed = failures >= addresses.length;
  return {
    address,
    failed,
    loading: !failed && loaded !== address,
    onLoad: () => setLoaded(address),
    onError: () => setFailures((before) => Math.max(before, attempt + 1)),
  };
}

/** The black window of a viewer. */
export function Stage({ edgeToEdge, children }: { edgeToEdge?: boolean; children: ReactNode }) {
  const { top, bottom, left, right } = useInsets();
  const clear = { paddingTop: top, paddingBottom: bottom, paddingLeft: left, paddingRight: right };
  return <View style={[styles.stage, !edgeToEdge && clear]}>{children}</View>;
}

/** In place of a picture that did not come. */
export function Unplayable({ text }: { text: string }) {
  return (
    <View role="alert" style={[StyleSheet.absoluteFill, styles.failure]}>
      <Icon name={UI_GLYPHS.warning} size={36} color={TONES.red} />
      <Text tone="white">{text}</Text>
    </View>
  );
}

export function ViewerBar({ entry, address, busy, actions, onClose }: ViewerProps & { address: string }) {
  const t = useT();
  const look = { color: TONES.white, disabled: busy };
  return (
    <View style={[styles.bar, centred]}>
      <Text numberOfLines={2} variant="caption" tone="white" style={styles.name}>
        {storedSource(entry).name}
      </Text>
      {busy && <ActivityIndicator accessibilityLabel={t('Loading...')} color={TONES.white} />}
      <RoundButton {...SHARE} {...look} onPress={() => actions.share(entry, address)} />
      <RoundButton {...DOWNLOAD} {...look} onPress={() => actions.download(entry, address)} />
      <RoundButton glyph={UI_GLYPHS.close} label="Close" onPress={onClose} />
    </View>
  );
}

const styles = StyleSheet.create({
  stage: { flex: 1, backgroundColor: CAMERA_COLORS.stage },
  failure: { alignItems: 'center', justifyContent: 'center', gap: 10 },
  bar: { flexDirection: 'row', alignItems: 'center', gap: 4, paddingLeft: 16, paddingRight: 8, paddingVertical: 8 },
  name: { flex: 1, minWidth: 0 },
});
