import type { Ref } from 'react';
import { StyleSheet, Text as NativeText, type TextProps as NativeTextProps, type TextStyle } from 'react-native';

import { TEXT_SIZES } from '@/core/theme/text_sizes';
import { TONES } from '@/core/theme/tones';
import { typeset } from '@/i18n/typeset';

import { useTones } from './tones';

export interface TextProps extends NativeTextProps {
  variant?: keyof typeof TEXT_SIZES;
  weight?: keyof typeof weights;
  /** "tint" is the area's accent; "white" stands on a filled shape. */
  tone?: 'quiet' | 'tint' | 'error' | 'white';
  /** Taken as it is, in place of a tone. */
  color?: string;
  ref?: Ref<NativeText>;
}

/** Every text of the application: of a named size, and in the theme's colour unless told otherwise. */
export function Text({ variant = 'body', weight, tone, color, style, children, ...text }: TextProps) {
  const tones = useTones();
  const toned = tone === 'white' ? TONES.white : tone ? tones[tone] : tones.colors.text;
  return (
    <NativeText
      {...text}
      style={[styles.text, sizes[variant], weight && weights[weight], { color: color ?? toned }, style]}
    >
      {typeof children === 'string' ? typeset(children) : children}
    </NativeText>
  );
}

/** Some words within a `Text`, which differ from it only in what is given. */
export function InnerText({ variant, weight, color, style, ...text }: Omit<TextProps, 'tone'>) {
  return (
    <NativeText
      {...text}
      style={[variant && sizes[variant], weight && weights[weight], color ? { color } : undefined, style]}
    />
  );
}

// A browser would put a text in Hebrew at the other end of its row, where a phone does not.
const styles = StyleSheet.create({ text: { textAlign: 'left' } });

const sizes: Record<string, TextStyle> = StyleSheet.create(
  Object.fromEntries(Object.entries(TEXT_SIZES).map(([variant, fontSize]) => [variant, { fontSize }])),
);

const weights = StyleSheet.create({
  regular: { fontWeight: '400' },
  medium: { fontWeight: '500' },
  semibold: { fontWeight: '600' },
  bold: { fontWeight: '700' },
  heavy: { fontWeight: '800' },
  black: { fontWeight: '900' },
});
