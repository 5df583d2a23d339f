/*
 * Draws the lines of a profile's settings list: a card for a setting and a heading for a category.
 * The card joins the stored item with its catalogue entry and falls back on the item alone where
 * there is none. Whether it can be pressed and swiped depends on the callbacks it is given.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { CardText, Pill, Pills, RecordCard, Text } from '@/kit';
import { SwipeCard } from '@/kit/records/swipe_card';

import { categoryColor, type CatalogSetting } from '../api/trackers/catalog';
import type { ProfileItem } from '../api/trackers/profiles';
import { DEV_COLORS, DEV_GLYPHS } from '../kit';

interface SettingCardProps {
  item: ProfileItem;
  /**
   * Undefined while the catalogue is not loaded, or when it doesn't know this setting; the title
   * is then the id.
   */
  kind: CatalogSetting | undefined;
  /** Left out for who may only read. */
  edits?: { onPress: () => void; onDelete: () => void };
}

export function SettingCard({ item, kind, edits }: SettingCardProps) {
  const t = useT();
  const { settingid, settingvalue, is_required } = item;
  // The profile's own note goes before the catalogue's general description.
  const description = item.description || kind?.description;
  // Shared by both kinds of card, so that a setting looks the same to who may edit it and who may
  // not. The subtitle drops a missing unit along with its dot: "ALR_SPEED · km/h", or just
  // "ALR_SPEED". An empty value shows as a dash.
  const head = {
    title: kind?.name || settingid,
    subtitle: [settingid, kind?.unit].filter(Boolean).join(' · '),
    marks: (
      <Text numberOfLines={2} weight="bold" tone="tint" style={styles.value}>
        {settingvalue || '—'}
      </Text>
    ),
  };
  const content = (
    <>
      {description ? <CardText lines={2}>{description}</CardText> : null}
      {is_required && (
        <Pills>
          <Pill title={t('Required')} color={DEV_COLORS.required} />
        </Pills>
      )}
    </>
  );
  // Without callbacks the card is a plain one, neither a button nor open to swiping.
  if (!edits) return <RecordCard {...head}>{content}</RecordCard>;
  return (
    <SwipeCard
      {...head}
      onPress={edits.onPress}
      actions={[{ label: 'Delete', glyph: DEV_GLYPHS.del, color: DEV_COLORS.remove, onPress: edits.onDelete }]}
    >
      {content}
    </SwipeCard>
  );
}

/**
 * The dot's color follows from the category's name. The text is marked as a header for screen
 * readers, and its capitals come from the style, not from the data.
 */
export function CategoryHeading({ category, count }: { category: string; count: number }) {
  return (
    <View style={styles.heading}>
      <View style={[styles.dot, { backgroundColor: categoryColor(category) }]} />
      <Text accessibilityRole="header" variant="caption" weight="bold" tone="quiet" style={styles.name}>
        {`${category} (${count})`}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  value: { maxWidth: '50%', textAlign: 'right' },
  heading: { flexDirection: 'row', alignItems: 'center', gap: 8, marginTop: 8 },
  dot: { width: 10, height: 10, borderRadius: 5 },
  name: { textTransform: 'uppercase', letterSpacing: 0.4 },
});
