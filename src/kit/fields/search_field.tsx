import { StyleSheet, TextInput, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';

import { IconButton } from '../buttons/icon_button';
import { UI_GLYPHS } from '../look/glyphs';
import { Text } from '../look/text';
import { useTones } from '../look/tones';
import { ENTRY } from './field_frame';
import { useFirstFocus } from './first_focus';

interface SearchFieldProps {
  value: string;
  onChange: (text: string) => void;
  placeholder?: string;
  onSubmit?: () => void;
  autoFocus?: boolean;
  /** How many were found, at the right; 0 is not shown. */
  count?: number;
  /** For a search that is not always there: the cross ends it, in place of emptying the field. */
  onClose?: () => void;
}

export function SearchField({ value, onChange, placeholder, onSubmit, autoFocus, count, onClose }: SearchFieldProps) {
  const t = useT();
  const { colors, quiet } = useTones();
  const entry = useFirstFocus(autoFocus);
  const clear = () => {
    onChange('');
    // A browser's focus went to the cross, and what is typed next would go nowhere.
    entry.ref.current?.focus();
  };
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
        {...entry}
        style={[ENTRY, { color: colors.text }]}
      />
      {count ? (
        <Text variant="small" tone="quiet">
          {count}
        </Text>
      ) : null}
      {value || onClose ? (
        <IconButton
          glyph={UI_GLYPHS.close}
          size={12}
          color={quiet}
          label={onClose ? 'Close' : 'Clear'}
          onPress={onClose ?? clear}
        />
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
