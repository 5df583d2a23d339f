import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { useT } from '@/core/i18n';
import type { Glyph } from '@/core/theme/icon';
import { Pill, Text, useTones } from '@/kit';

import { ReportSign } from '../../catalog/report_sign';
import { MSG_COLORS } from '../../kit';
import { nameOf } from './choices';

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
  onPress: () => void;
  onLongPress: () => void;
  /** Of a card that unfolds. */
  expanded?: boolean;
  children: ReactNode;
}

/** The part of a card that is pressed. */
export function CardButton({ expanded, ...button }: PressedProps) {
  return (
    <Pressable
      {...button}
      accessibilityRole="button"
      aria-expanded={expanded}
      style={({ pressed }) => [styles.content, pressed && styles.faint]}
    />
  );
}

interface HeadProps {
  title: string;
  sign?: { glyph: Glyph; color: string };
  /** At the right of the title. */
  pill?: { label: string; color: string };
}

function Head({ title, sign, pill, isHeading }: HeadProps & { isHeading?: boolean }) {
  return (
    <View style={styles.head}>
      {sign && <ReportSign {...sign} size={32} />}
      <Text accessibilityRole={isHeading ? 'header' : undefined} numberOfLines={1} weight="bold" style={styles.title}>
        {title}
      </Text>
      {pill && (
        <View>
          <Pill {...pill} />
        </View>
      )}
    </View>
  );
}

interface RecordCardProps extends Omit<HeadProps, 'title'>, PressedProps {
  record: { id: number; name: string; active?: number };
}

/** A mailing list, a schedule or a rule. One that is switched off says so, and is grey: dimmed, it is hard to read. */
export function RecordCard({ record, sign, pill, children, ...button }: RecordCardProps) {
  const t = useT();
  const isOff = record.active === 0;
  return (
    <Panel>
      <CardButton {...button}>
        <Head
          title={nameOf(record)}
          sign={sign && isOff ? { ...sign, color: MSG_COLORS.off } : sign}
          pill={isOff ? { label: t('Disabled'), color: MSG_COLORS.off } : pill}
        />
        {children}
      </CardButton>
    </Panel>
  );
}

export function CardText({ lines, children }: { lines: number; children: string }) {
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
export function Block({ children, ...head }: HeadProps & { children: ReactNode }) {
  return (
    <Panel style={styles.block}>
      <Head {...head} isHeading />
      {children}
    </Panel>
  );
}

const styles = StyleSheet.create({
  panel: { borderRadius: 12, borderWidth: 1, overflow: 'hidden' },
  content: { padding: 12, gap: 8 },
  block: { padding: 14, gap: 12 },
  faint: { opacity: 0.55 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  title: { flex: 1, minWidth: 0 },
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
});
