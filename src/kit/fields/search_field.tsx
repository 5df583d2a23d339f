import { StyleSheet, TextInput, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';

import { IconButton } from '../buttons/icon_button';
import { UI_GLYPHS } from '../look/glyphs';
import { useTones } from '../look/tones';
import { ENTRY } from './field_frame';

interface SearchFieldProps {
  value: string;
  onChange: (text: string) => void;
  placeholder?: string;
  onSubmit?: () => void;
  autoFocus?: boolean;
}

export function SearchField({ value, onChange, placeholder, onSubmit, autoFocus }: SearchFieldProps) {
  const t = useT();
  const { colors, quiet } = useTones();
  return (
    <View style={[styles.row, { backgroundColor: colors.surface, borderBottomColor: colors.divider }]}>
      <Icon glyph={UI_GLYPHS.search} size={14} color={quiet} />
      <TextInput
        accessibilityLabel={placeholder || t('Search')}
        value={value}
        onChangeText={onChange}
        onSubmitEditing={onSubmit}
        placeholder={placeholder}
        placeholderTextColor={quiet}
        returnKeyType="search"
        autoCorrect={false}
        autoCapitalize="none"
        autoFocus={autoFocus}
        style={[ENTRY, { color: colors.text }]}
      />
      {value ? (
        <IconButton glyph={UI_GLYPHS.close} size={12} color={quiet} label="Clear" onPress={() => onChange('')} />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 48,
    paddingLeft: 16,
    paddingRight: 4,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
});
