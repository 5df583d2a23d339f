import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { useStoredText } from '@/core/state/stored_text';
import { Icon } from '@/core/theme/icon';
import { StatBand, TONES, useTones } from '@/kit';
import { storage } from '@/platform/storage';

import { CAMERA_COLORS } from '../kit';
import type { CameraFileEntry } from './entries';

const MODES = [
  { value: 'list', label: 'List', glyph: 'list' },
  { value: 'grid', label: 'Grid', glyph: 'grid9' },
] as const;
const MODE_KEY = 'camera_files_view_mode';

export type ViewMode = (typeof MODES)[number]['value'];

/** Undefined until the device has said which one was used last. */
export function useViewMode() {
  const stored = useStoredText(MODE_KEY);
  const [chosen, setChosen] = useState<ViewMode>();
  const choose = (mode: ViewMode) => {
    setChosen(mode);
    storage.set(MODE_KEY, mode).catch(() => undefined);
  };
  const last = stored === 'grid' ? stored : 'list';
  return [chosen ?? (stored === undefined ? undefined : last), choose] as const;
}

interface CountsBandProps {
  entries: readonly CameraFileEntry[];
  mode: ViewMode;
  onMode: (mode: ViewMode) => void;
}

/** How many files show, and the two ways to look at them. */
export function CountsBand({ entries, mode, onMode }: CountsBandProps) {
  const t = useT();
  const { colors, quiet, ink } = useTones();
  const count = (type: CameraFileEntry['type']) => entries.filter((entry) => entry.type === type).length;
  return (
    <View style={styles.band}>
      <View style={styles.counts}>
        <StatBand
          items={[
            { label: 'Files', value: entries.length },
            { label: 'Videos', value: count('video'), color: CAMERA_COLORS.accent },
            { label: 'Images', value: count('image'), color: TONES.green },
          ]}
        />
      </View>
      <View role="radiogroup" style={[styles.modes, { backgroundColor: colors.surface, borderColor: colors.divider }]}>
        {MODES.map(({ value, label, glyph }) => (
          <Pressable
            key={value}
            role="radio"
            accessibilityLabel={t(label)}
            aria-checked={value === mode}
            onPress={() => onMode(value)}
            style={[styles.mode, value === mode && styles.chosen]}
          >
            <Icon name={glyph} size={18} color={value === mode ? ink(CAMERA_COLORS.accent) : quiet} />
          </Pressable>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  band: { flexDirection: 'row' },
  counts: { flex: 1, minWidth: 0 },
  modes: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 4,
    borderLeftWidth: 1,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  mode: { width: 44, height: 44, borderRadius: 10, alignItems: 'center', justifyContent: 'center' },
  chosen: { backgroundColor: `${CAMERA_COLORS.accent}1f` },
});
