/*
 * Offers a glyph as a form field: the current one is shown as a large sign, and a press opens a
 * sheet with the palette. The value stays with the parent; whether the sheet is open is the one
 * thing kept here. Choosing a picture reports it through onChange and closes the sheet, while
 * Cancel just closes it. To a screen reader the palette is a radio group with the current glyph
 * checked.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { Button, Sheet, Text, useTones } from '@/kit';
import { Sign } from '@/kit/look/sign';

import { ARTICLE_GLYPH_PALETTE, signOf } from './look';

interface GlyphFieldProps {
  /** Code point. */
  value: number;
  /**
   * Must be a six-digit hex colour such as #3498db: the chosen picture appends 1f to it as the
   * alpha, about 12 % (31 of 255), which makes no valid colour out of a name or an rgb() text.
   */
  color: string;
  onChange: (glyph: number) => void;
}

/** The picture that a record is known by, and the way to choose another one. */
export function GlyphField({ value, color, onChange }: GlyphFieldProps) {
  const t = useT();
  const { colors, ink } = useTones();
  const [isOpen, setOpen] = useState(false);
  const close = () => setOpen(false);

  return (
    <>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={t('Icon')}
        accessibilityHint={t('Tap to change the icon')}
        onPress={() => setOpen(true)}
        style={({ pressed }) => [styles.field, pressed && styles.pressed]}
      >
        <Sign {...signOf({ glyph: value }, color)} size={72} />
        <Text variant="caption" tone="quiet">
          {t('Tap to change the icon')}
        </Text>
      </Pressable>
      <Sheet
        visible={isOpen}
        title={t('Icon')}
        onClose={close}
        footer={<Button title={t('Cancel')} variant="secondary" block onPress={close} />}
      >
        <View role="radiogroup" style={styles.palette}>
          {ARTICLE_GLYPH_PALETTE.map(({ glyph, label }) => {
            // Compared by code point; a value outside the palette leaves every picture unchecked.
            const isChosen = glyph === value;
            return (
              <Pressable
                key={glyph}
                accessibilityRole="radio"
                accessibilityLabel={t(label)}
                aria-checked={isChosen}
                onPress={() => {
                  onChange(glyph);
                  close();
                }}
                style={({ pressed }) => [
                  styles.picture,
                  { borderColor: isChosen ? ink(color) : colors.border },
                  isChosen && { backgroundColor: `${color}1f` },
                  pressed && styles.pressed,
                ]}
              >
                <Icon glyph={glyph} size={24} color={isChosen ? ink(color) : colors.text} />
              </Pressable>
            );
          })}
        </View>
      </Sheet>
    </>
  );
}

/**
 * The palette fits five pictures in a row: one takes 52 plus a margin of 5 on both sides, 62 in
 * all, so 310 for the row. The margin of -5 makes up for the pictures' own margins at the edges.
 */
const styles = StyleSheet.create({
  field: { alignSelf: 'center', alignItems: 'center', gap: 8, padding: 4 },
  palette: { flexDirection: 'row', flexWrap: 'wrap', alignSelf: 'center', width: 5 * 62, margin: -5 },
  picture: {
    width: 52,
    height: 52,
    margin: 5,
    borderWidth: 1.5,
    borderRadius: 12,
    alignItems: 'center',
    justifyContent: 'center',
  },
  pressed: { opacity: 0.6 },
});
