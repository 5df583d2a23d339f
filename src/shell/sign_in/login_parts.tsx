import { useState, type ReactNode, type Ref } from 'react';
import {
  ActivityIndicator,
  Pressable,
  StyleSheet,
  TextInput,
  View,
  type TextInputProps,
  type TextStyle,
} from 'react-native';

import { Icon, type Glyph } from '@/core/theme/icon';
import { TEXT_SIZES } from '@/core/theme/text_sizes';
import { TONES } from '@/core/theme/tones';
import { Text } from '@/kit/look/text';

/** Controls that stand on the dark picture of the sign-in page, in both themes alike. */
export const ACCENT = TONES.amber;

interface FieldProps extends TextInputProps {
  label: string;
  /** Stand inside the box, before and after the text. */
  before?: ReactNode;
  after?: ReactNode;
  inputStyle?: TextStyle;
  ref?: Ref<TextInput>;
}

export function Field({ label, before, after, inputStyle, ref, ...input }: FieldProps) {
  const [focused, setFocused] = useState(false);
  return (
    <View style={styles.field}>
      <Text variant="small" weight="semibold" style={styles.label}>
        {label}
      </Text>
      <View style={[styles.box, focused && styles.focused]}>
        {before}
        <TextInput
          ref={ref}
          accessibilityLabel={label}
          autoCapitalize="none"
          autoCorrect={false}
          placeholderTextColor="#94a3b8"
          selectionColor={ACCENT}
          {...input}
          onFocus={() => setFocused(true)}
          onBlur={() => setFocused(false)}
          style={[styles.input, inputStyle]}
        />
        {after}
      </View>
    </View>
  );
}

interface MainButtonProps {
  label: string;
  ready: boolean;
  busy: boolean;
  onPress: () => void;
}

export function MainButton({ label, ready, busy, onPress }: MainButtonProps) {
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      aria-busy={busy}
      disabled={!ready}
      onPress={onPress}
      style={({ pressed }) => [styles.main, !ready && !busy && styles.faded, pressed && styles.pressed]}
    >
      {busy ? (
        <ActivityIndicator aria-hidden color={TONES.white} />
      ) : (
        <Text variant="title" weight="bold" tone="white">
          {label}
        </Text>
      )}
    </Pressable>
  );
}

export function SideButton({ label, glyph, onPress }: { label: string; glyph?: Glyph; onPress: () => void }) {
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      onPress={onPress}
      style={({ pressed }) => [styles.side, pressed && styles.pressed]}
    >
      <Icon glyph={glyph} size={18} color={TONES.white} />
      <Text variant="large" weight="semibold" tone="white" style={styles.sideLabel}>
        {label}
      </Text>
    </Pressable>
  );
}

export function ErrorBox({ message, hint, onPress }: { message: string; hint: string; onPress: () => void }) {
  return (
    <Pressable accessibilityRole="button" accessibilityHint={hint} onPress={onPress} style={styles.error}>
      <Text accessibilityLiveRegion="polite" tone="white" style={styles.errorText}>
        {message}
      </Text>
      <Text aria-hidden variant="headline" tone="white">
        ×
      </Text>
    </Pressable>
  );
}

export function Separator({ label }: { label: string }) {
  return (
    <View style={styles.separator}>
      <View style={styles.line} />
      <Text variant="small" style={styles.separatorLabel}>
        {label}
      </Text>
      <View style={styles.line} />
    </View>
  );
}

const styles = StyleSheet.create({
  field: { marginBottom: 14 },
  label: { color: '#e2e8f0', marginBottom: 6 },
  box: {
    minHeight: 50,
    flexDirection: 'row',
    alignItems: 'center',
    borderRadius: 12,
    borderWidth: 1,
    borderColor: '#ffffff40',
    backgroundColor: '#0f172ab3',
  },
  focused: { borderColor: ACCENT },
  input: {
    flex: 1,
    minWidth: 0,
    minHeight: 48,
    paddingHorizontal: 14,
    color: TONES.white,
    fontSize: TEXT_SIZES.title,
    // The box around it shows the focus.
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  main: {
    minHeight: 50,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 12,
    marginTop: 4,
    backgroundColor: '#1d5df1',
  },
  faded: { opacity: 0.5 },
  pressed: { opacity: 0.7 },
  side: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 10,
    paddingHorizontal: 12,
    borderRadius: 12,
    borderWidth: 1,
    borderColor: '#ffffff59',
  },
  sideLabel: { flexShrink: 1 },
  error: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    marginBottom: 14,
    paddingVertical: 10,
    paddingHorizontal: 14,
    borderRadius: 10,
    backgroundColor: '#b91c1ce6',
  },
  errorText: { flex: 1 },
  separator: { flexDirection: 'row', alignItems: 'center', gap: 12, marginVertical: 16 },
  line: { flex: 1, height: 1, backgroundColor: '#ffffff40' },
  separatorLabel: { color: '#cbd5e1' },
});
