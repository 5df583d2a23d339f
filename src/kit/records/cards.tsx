/** What lists of records are made of. */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { useT } from '@/core/i18n';
import type { Glyph } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';

import { About } from '../buttons/button';
import { IconButton } from '../buttons/icon_button';
import { Pill } from '../figures/figures';
import { UI_GLYPHS } from '../look/glyphs';
import { Sign } from '../look/sign';
import { Text } from '../look/text';
import { useTones } from '../look/tones';

/** The ground of a card. It has a line in place of a shadow, which is slow in a list on a cheap phone. */
export function Panel({ style, children }: { style?: StyleProp<ViewStyle>; children: ReactNode }) {
  const { colors } = useTones();
  return (
    <View style={[styles.panel, { backgroundColor: colors.surface, borderColor: colors.divider }, style]}>
      {children}
    </View>
  );
}

interface PressedProps {
  onPress?: () => void;
  onLongPress?: () => void;
  /** Of a card that unfolds. */
  expanded?: boolean;
  children: ReactNode;
}

/** The part of a card that is pressed; mere content where a press does nothing. */
export function CardButton({ expanded, ...button }: PressedProps) {
  if (!button.onPress && !button.onLongPress) return <View style={styles.content}>{button.children}</View>;
  return (
    <Pressable
      {...button}
      accessibilityRole="button"
      aria-expanded={expanded}
      style={({ pressed }) => [styles.content, pressed && styles.faint]}
    />
  );
}

export interface CardHeadProps {
  title: string;
  /** A line below it. */
  subtitle?: string;
  sign?: { glyph: Glyph; color: string };
  /** At the right of the title. */
  pill?: { title: string; color: string; filled?: boolean };
  /** Further marks at its right. */
  marks?: ReactNode;
}

export function CardHead(props: CardHeadProps & { isHeading?: boolean }) {
  const { title, subtitle, sign, pill, marks, isHeading } = props;
  return (
    <View style={[styles.head, isHeading && styles.wrapping]}>
      {sign && <Sign {...sign} size={32} />}
      <View style={[styles.titles, isHeading && styles.heading]}>
        <Text accessibilityRole={isHeading ? 'header' : undefined} numberOfLines={2} weight="bold">
          {title}
        </Text>
        {subtitle ? (
          <Text numberOfLines={2} variant="caption" tone="quiet">
            {subtitle}
          </Text>
        ) : null}
      </View>
      {pill && (
        <View>
          <Pill {...pill} />
        </View>
      )}
      {marks}
    </View>
  );
}

interface RecordCardProps extends CardHeadProps, Omit<PressedProps, 'children'> {
  /** What tells it from the other cards, where its title alone does not; shown nowhere. */
  name?: string;
  /** Switched off: it says so, and is grey, since dimmed it would be hard to read. */
  off?: boolean;
  /** A narrow left edge of this colour. */
  edge?: string;
  /** Buttons of its own, below what is pressed. */
  foot?: ReactNode;
  /** A control of its own, at the right of what is pressed. */
  aside?: ReactNode;
  /** In that place: a button that asks whether to delete it. */
  onDelete?: () => void;
  children?: ReactNode;
}

/** One record of a list. */
export function RecordCard({ off, edge, foot, aside, onDelete, children, ...props }: RecordCardProps) {
  const { onPress, onLongPress, expanded, name = props.title, ...head } = props;
  const t = useT();
  const { error } = useTones();
  const control = onDelete ? (
    <IconButton glyph={UI_GLYPHS.del} label="Delete" size={18} color={error} onPress={onDelete} style={styles.delete} />
  ) : (
    aside
  );
  const button = (
    <CardButton onPress={onPress} onLongPress={onLongPress} expanded={expanded}>
      <CardHead
        {...head}
        sign={head.sign && off ? { ...head.sign, color: TONES.gray } : head.sign}
        pill={off ? { title: t('Disabled'), color: TONES.gray } : head.pill}
      />
      {children}
    </CardButton>
  );
  return (
    <Panel>
      {edge ? <View style={[styles.edge, { backgroundColor: edge }]} /> : null}
      {control ? (
        <View style={styles.line}>
          <View style={styles.titles}>{button}</View>
          <About value={name}>{control}</About>
        </View>
      ) : (
        button
      )}
      <About value={name}>{foot}</About>
    </Panel>
  );
}

/** Without a number of `lines` nothing of it is cut. */
export function CardText({ lines, children }: { lines?: number; children: string }) {
  return (
    <Text numberOfLines={lines} variant="caption" tone="quiet">
      {children}
    </Text>
  );
}

export function Pills({ children }: { children: ReactNode }) {
  return <View style={styles.pills}>{children}</View>;
}

/** One subject of a page that is a form. */
export function Block({ children, ...head }: CardHeadProps & { children: ReactNode }) {
  return (
    <Panel style={styles.block}>
      <CardHead {...head} isHeading />
      {children}
    </Panel>
  );
}

const styles = StyleSheet.create({
  panel: { borderRadius: 12, borderWidth: 1, overflow: 'hidden' },
  content: { padding: 12, gap: 8 },
  block: { padding: 14, gap: 12 },
  faint: { opacity: 0.55 },
  edge: { position: 'absolute', left: 0, top: 0, bottom: 0, width: 4 },
  line: { flexDirection: 'row' },
  delete: { alignSelf: 'center', marginRight: 4 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  // In large letters, or in German, a wide button goes below the title.
  wrapping: { flexWrap: 'wrap' },
  titles: { flex: 1, minWidth: 0 },
  heading: { minWidth: 100 },
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
});
