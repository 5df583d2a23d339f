import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { Loaded } from '@/core/state/load';
import type { Glyph } from '@/core/theme/icon';
import { IconButton, LoadedView, PickerButton, PickerSheet, UI_GLYPHS, useTones } from '@/kit';
import { FieldFrame } from '@/kit/fields/field_frame';

interface Chosen {
  id?: number;
  name?: string;
}

interface FilterChoiceProps {
  /** Texts for `t`, as are the title of the picker and what shows while nothing is chosen. */
  label: string;
  title: string;
  placeholder: string;
  glyph: Glyph;
  chosen: Chosen;
  /** `sub` is a second line in that colour, shown as given. */
  options: Loaded<{ id: number; name: string; sub?: string; color?: string }[]>;
  onOpen?: () => void;
  onChange: (chosen: Chosen) => void;
}

/** A filter by one record, whose name stays with the filter: the records need not be read to show it. */
export function FilterChoice(props: FilterChoiceProps) {
  const { label, title, placeholder, glyph, chosen, options, onOpen, onChange } = props;
  const t = useT();
  const { tint, quiet } = useTones();
  const [isOpen, setOpen] = useState(false);
  const open = () => {
    onOpen?.();
    setOpen(true);
  };
  return (
    <FieldFrame label={label}>
      <View style={styles.line}>
        <PickerButton
          name={t(label)}
          label={chosen.id ? chosen.name || `#${chosen.id}` : t(placeholder)}
          glyph={glyph}
          onPress={open}
          style={[styles.button, chosen.id ? { borderColor: tint } : undefined]}
        />
        {chosen.id ? (
          <IconButton
            glyph={UI_GLYPHS.close}
            size={12}
            color={quiet}
            label={`${t('Clear')}: ${t(label)}`}
            onPress={() => onChange({})}
          />
        ) : null}
      </View>
      <PickerSheet
        visible={isOpen}
        title={t(title)}
        options={(options.data ?? []).map(({ id, name, ...more }) => ({ ...more, value: id, label: name || `#${id}` }))}
        value={chosen.id}
        onSelect={(id) => onChange({ id, name: options.data?.find((one) => one.id === id)?.name })}
        onClose={() => setOpen(false)}
        searchable
        empty={<LoadedView of={options} />}
      />
    </FieldFrame>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center' },
  button: { flex: 1, minWidth: 0 },
});
