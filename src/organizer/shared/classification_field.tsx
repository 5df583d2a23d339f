import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';
import { Chip, useTones } from '@/kit';
import { FieldFrame } from '@/kit/fields/field_frame';

import { CLASSIFICATIONS } from './classifications';

interface ClassificationFieldProps {
  /** English, translated here. */
  label: string;
  /** An id that is none of the six leaves all of them unchosen. */
  value: number;
  onChange: (id: number) => void;
}

export function ClassificationField({ label, value, onChange }: ClassificationFieldProps) {
  const t = useT();
  const { ink } = useTones();
  return (
    <FieldFrame label={label}>
      <View role="radiogroup" style={styles.chips}>
        {CLASSIFICATIONS.map(({ id, name, color, glyph }) => (
          <Chip
            key={id}
            title={t(name)}
            color={color}
            chosen={id === value}
            onPress={() => onChange(id)}
            sign={<Icon glyph={glyph} size={13} color={id === value ? TONES.white : ink(color)} />}
          />
        ))}
      </View>
    </FieldFrame>
  );
}

const styles = StyleSheet.create({ chips: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 8 } });
