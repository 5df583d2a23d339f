import { useState, type ReactNode } from 'react';
import { Pressable, StyleSheet, TextInput, View, type TextInputProps } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { TEXT_SIZES } from '@/core/theme/text_sizes';

import { Text } from '../look/text';
import { useTones } from '../look/tones';

interface InputProps extends TextInputProps {
  label?: string;
  error?: string;
  icon?: ReactNode;
  rightIcon?: ReactNode;
  /** Hides the text until the toggle is pressed. */
  isPassword?: boolean;
}

export function Input({ label, error, icon, rightIcon, isPassword, style, onFocus, onBlur, ...input }: InputProps) {
  const t = useT();
  const { colors, quiet, error: refused } = useTones();
  const [focused, setFocused] = useState(false);
  const [shown, setShown] = useState(false);
  const border = error ? refused : focused ? colors.borderFocused : colors.border;
  return (
    <View style={styles.field}>
      {label ? <Text weight="medium">{label}</Text> : null}
      <View style={[styles.box, { borderColor: border, backgroundColor: colors.surface }]}>
        {icon}
        <TextInput
          accessibilityLabel={label}
          placeholderTextColor={quiet}
          secureTextEntry={isPassword && !shown}
          {...input}
          onFocus={(event) => {
            setFocused(true);
            onFocus?.(event);
          }}
          onBlur={(event) => {
            setFocused(false);
            onBlur?.(event);
          }}
          style={[styles.input, { color: colors.text }, style]}
        />
        {isPassword && (
          <Pressable
            accessibilityRole="button"
            accessibilityLabel={shown ? t('Hide password') : t('Show password')}
            onPress={() => setShown(!shown)}
            style={styles.toggle}
          >
            <Icon name={shown ? 'hides' : 'eyes'} size={20} color={quiet} />
          </Pressable>
        )}
        {rightIcon}
      </View>
      {error ? (
        <Text accessibilityLiveRegion="polite" variant="caption" color={refused}>
          {error}
        </Text>
      ) : null}
    </View>
  );
}

interface SearchBarProps {
  value: string;
  onChangeText: (text: string) => void;
  placeholder?: string;
}

export function SearchBar({ value, onChangeText, placeholder = 'Rechercher...' }: SearchBarProps) {
  const t = useT();
  const { colors, quiet } = useTones();
  return (
    <View style={[styles.bar, { backgroundColor: colors.surfaceSecondary }]}>
      <Icon name="detect" size={18} color={quiet} />
      <TextInput
        accessibilityLabel={placeholder}
        value={value}
        onChangeText={onChangeText}
        placeholder={placeholder}
        placeholderTextColor={quiet}
        returnKeyType="search"
        autoCorrect={false}
        style={[styles.input, styles.reach, { color: colors.text }]}
      />
      {value ? (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={t('Clear')}
          onPress={() => onChangeText('')}
          hitSlop={2}
          style={styles.toggle}
        >
          <Text tone="quiet">✕</Text>
        </Pressable>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  field: { gap: 6 },
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 46,
    borderWidth: 1,
    borderRadius: 10,
    paddingLeft: 12,
  },
  input: {
    flex: 1,
    minWidth: 0,
    alignSelf: 'stretch',
    fontSize: TEXT_SIZES.large,
    paddingVertical: 0,
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  /** The bar is 40 high, which is less than a thumb needs. */
  reach: { minHeight: 44, marginVertical: -2 },
  toggle: { width: 44, alignSelf: 'stretch', alignItems: 'center', justifyContent: 'center' },
  bar: { flexDirection: 'row', alignItems: 'center', gap: 8, height: 40, borderRadius: 10, paddingLeft: 12 },
});
