import type { ReactNode } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { useT, type Called, type TextKey } from '@/core/i18n';
import { Icon, type Glyph } from '@/core/theme/icon';

import { useBottomInset } from '../frame/insets';
import { Text } from '../look/text';
import { useTones } from '../look/tones';
import { Badge } from '../widgets/marks';
import { Button, useNameOf } from './button';

/** The label, or the name, says what it does to those who do not see the glyph. A name is said as it is. */
type IconButtonProps = Called & {
  glyph: Glyph;
  onPress?: () => void;
  size?: number;
  color?: string;
  /** A number in its corner. */
  count?: number;
  /** A spinner replaces the glyph, and presses do nothing. */
  busy?: boolean;
  disabled?: boolean;
  style?: StyleProp<ViewStyle>;
};

export function IconButton(props: IconButtonProps) {
  const { glyph, onPress, size = 20, color, count, busy, disabled, style } = props;
  const ofLabel = useNameOf(useT()(props.label));
  const title = props.name ?? ofLabel;
  const { colors } = useTones();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={count ? `${title} (${count})` : title}
      aria-busy={busy}
      disabled={disabled || busy}
      onPress={onPress}
      style={({ pressed }) => [
        styles.icon,
        pressed && { backgroundColor: colors.surfaceSecondary },
        disabled && styles.disabled,
        style,
      ]}
    >
      {busy ? (
        <ActivityIndicator aria-hidden size="small" color={color ?? colors.text} />
      ) : (
        <Icon glyph={glyph} size={size} color={color ?? colors.text} />
      )}
      {count ? (
        <View style={styles.badge}>
          <Badge count={count} size="sm" />
        </View>
      ) : null}
    </Pressable>
  );
}

interface SaveBarProps {
  onPress: () => void;
  /** Default: "Save" in the user's language. */
  title?: string;
  glyph?: Glyph;
  saving?: boolean;
  disabled?: boolean;
  /** The labels of fields that are still to be filled, texts for `t`: it names them, and can't be pressed. */
  lacking?: readonly TextKey[];
  /** Shown above the button. */
  note?: string;
  /** Further buttons, at its left. */
  children?: ReactNode;
  /** And at its right. */
  after?: ReactNode;
}

/** The main action of a form, always in reach below it: the `footer` of a Screen. */
export function SaveBar(props: SaveBarProps) {
  const { onPress, title, glyph, saving, disabled, lacking = [], children, after } = props;
  const t = useT();
  const note = lacking.length ? `${t('Required')}: ${lacking.map((label) => t(label)).join(', ')}` : props.note;
  const { colors } = useTones();
  const inset = useBottomInset();
  return (
    <View
      style={[
        styles.bar,
        { backgroundColor: colors.surface, borderTopColor: colors.border, paddingBottom: 12 + inset },
      ]}
    >
      {note ? (
        <Text variant="caption" tone="quiet" style={styles.note}>
          {note}
        </Text>
      ) : null}
      <View style={styles.actions}>
        {children}
        <Button
          title={title ?? t('Save')}
          icon={glyph ? <Icon glyph={glyph} size={16} color={colors.primaryText} /> : undefined}
          onPress={onPress}
          loading={saving}
          disabled={disabled || lacking.length > 0}
          style={styles.main}
        />
        {after}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  icon: { width: 44, height: 44, borderRadius: 22, alignItems: 'center', justifyContent: 'center' },
  disabled: { opacity: 0.4 },
  badge: { position: 'absolute', top: 4, right: 2 },
  bar: { borderTopWidth: StyleSheet.hairlineWidth, paddingHorizontal: 16, paddingTop: 12, gap: 8 },
  actions: { flexDirection: 'row', gap: 10 },
  main: { flex: 1 },
  note: { textAlign: 'center' },
});
