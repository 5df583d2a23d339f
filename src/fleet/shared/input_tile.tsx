import { StyleSheet, View } from 'react-native';

import { titleOf, useT, type Called } from '@/core/i18n';
import { Icon, type GlyphName } from '@/core/theme/icon';
import { Text, TONES, useTones } from '@/kit';

type InputTileProps = Called & {
  count?: number;
  icon: GlyphName;
  isOn: boolean;
  /** Of the row, as "48%". */
  width: `${number}%`;
  /** The icon stands over the label, for narrow tiles. */
  stacked?: boolean;
};

/** One input or output of a vehicle, green while it is on. */
export function InputTile({ count, icon, isOn, width, stacked, ...called }: InputTileProps) {
  const t = useT();
  const name = titleOf(t, called);
  const title = count === undefined ? name : `${name} (${count})`;
  const { colors, quiet, ink } = useTones();
  const color = isOn ? ink(TONES.green) : quiet;
  return (
    <View
      accessible
      role="img"
      accessibilityLabel={`${title}: ${isOn ? t('On') : t('Off')}`}
      style={[
        styles.tile,
        stacked && styles.stacked,
        { width, backgroundColor: isOn ? `${TONES.green}18` : colors.background },
      ]}
    >
      <Icon name={icon} size={16} color={color} />
      <Text numberOfLines={2} variant="caption" weight="semibold" color={color} style={styles.label}>
        {title}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  tile: {
    flexGrow: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minHeight: 40,
    paddingHorizontal: 8,
    borderRadius: 8,
  },
  stacked: { flexDirection: 'column', justifyContent: 'center', gap: 3, paddingVertical: 5, paddingHorizontal: 2 },
  label: { flexShrink: 1 },
});
