import { StyleSheet, View } from 'react-native';

import { titleOf, useT, type TextKey } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';
import { Chip, useTones } from '@/kit';
import { FieldFrame } from '@/kit/fields/field_frame';

import { CLASSIFICATIONS } from './classifications';

interface ClassificationFieldProps {
  label: TextKey;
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
        {CLASSIFICATIONS.map(({ id, color, glyph, ...called }) => (
          <Chip
            key={id}
            title={titleOf(t, called)}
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
