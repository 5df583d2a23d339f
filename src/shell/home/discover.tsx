import { Pressable, ScrollView, StyleSheet, View } from 'react-native';

import { useAppAlert } from '@/core/dialogs/alerts';
import { fill, useT } from '@/core/i18n';
import type { FeedArticle, FeedPromotion, HomeFeed } from '@/core/taxi/taxi_api';
import { Icon } from '@/core/theme/icon';
import { Text } from '@/kit/look/text';
import { useTones } from '@/kit/look/tones';

import { Picture } from './picture';
import { builtInArticle, builtInPromotions, SITE, SITE_NAME } from './public_site';
import { tryOpen } from './taxi_app';

/** News and products, for members of the public. */
export function Discover({ feed }: { feed: HomeFeed | undefined }) {
  const t = useT();
  const { alert } = useAppAlert();
  const { colors, tint } = useTones();
  const open = async (url: string) => {
    if (await tryOpen(url)) return;
    const message = t('This page is not online yet. Come back in a few days.');
    alert({ title: t('Coming soon'), message, icon: '⏳' });
  };
  const article = feed?.featured_article ?? builtInArticle(t);
  const promotions = feed?.promotions.length ? feed.promotions : builtInPromotions(t);
  return (
    <>
      <Featured article={article} onPress={() => void open(article.url)} />
      <View style={styles.heading}>
        <Text accessibilityRole="header" variant="headline" weight="heavy">
          {t('Discover Torvane')}
        </Text>
        <Text variant="small" tone="quiet" style={styles.line}>
          {t('Products and services for your mobility')}
        </Text>
      </View>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        style={styles.bleed}
        contentContainerStyle={styles.row}
      >
        {promotions.map((promotion, position) => (
          <Promotion
            key={`${promotion.key} ${position}`}
            promotion={promotion}
            onPress={() => void open(promotion.url)}
          />
        ))}
      </ScrollView>
      <Pressable
        accessibilityRole="button"
        onPress={() => void open(SITE)}
        style={({ pressed }) => [styles.site, { backgroundColor: colors.surface }, pressed && styles.pressed]}
      >
        <Icon name="vehicles_status" size={20} color={tint} />
        <Text weight="semibold" style={styles.siteText}>
          {fill(t('See everything on {0}'), SITE_NAME)}
        </Text>
        <Text aria-hidden variant="lead" color={tint}>
          →
        </Text>
      </Pressable>
    </>
  );
}

function Featured({ article, onPress }: { article: FeedArticle; onPress: () => void }) {
  return (
    <Pressable
      accessibilityRole="button"
      onPress={onPress}
      style={({ pressed }) => [styles.featured, pressed && styles.pressed]}
    >
      <Picture uri={article.image} style={StyleSheet.absoluteFill}>
        {null}
      </Picture>
      <View style={[StyleSheet.absoluteFill, styles.veil]} />
      {article.tag ? (
        <Text variant="note" weight="heavy" tone="white" style={styles.tag}>
          {article.tag}
        </Text>
      ) : null}
      <Text numberOfLines={2} variant="headline" weight="heavy" tone="white" style={styles.headline}>
        {article.title}
      </Text>
      <Text numberOfLines={2} tone="white" style={styles.white}>
        {article.subtitle}
      </Text>
      <View style={styles.foot}>
        <Text weight="bold" tone="white" style={styles.white}>{`${article.cta} →`}</Text>
        <Text numberOfLines={1} variant="caption" style={styles.source}>
          {SITE_NAME}
        </Text>
      </View>
    </Pressable>
  );
}

const PLAIN_TINT = '#1d5df1';

function Promotion({ promotion, onPress }: { promotion: FeedPromotion; onPress: () => void }) {
  const tint = /^#[0-9a-f]{6}$/i.test(promotion.tint) ? promotion.tint : PLAIN_TINT;
  const { colors, fill, ink } = useTones(tint);
  return (
    <Pressable
      accessibilityRole="button"
      onPress={onPress}
      style={({ pressed }) => [styles.promotion, { backgroundColor: colors.surface }, pressed && styles.pressed]}
    >
      <Picture uri={promotion.image} style={[styles.picture, { backgroundColor: `${tint}22` }]}>
        <Icon glyph={promotion.glyph || 'new'} size={52} color={ink(tint)} />
      </Picture>
      <View style={styles.texts}>
        <Text numberOfLines={2} variant="title" weight="bold" style={styles.promoted}>
          {promotion.title}
        </Text>
        <Text numberOfLines={2} variant="small" tone="quiet" style={styles.line}>
          {promotion.sub}
        </Text>
        <Text
          numberOfLines={1}
          variant="small"
          weight="bold"
          tone="white"
          style={[styles.action, { backgroundColor: fill }]}
        >{`${promotion.cta} →`}</Text>
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  featured: {
    minHeight: 210,
    justifyContent: 'flex-end',
    gap: 6,
    padding: 18,
    borderRadius: 22,
    overflow: 'hidden',
    backgroundColor: '#142256',
  },
  veil: { backgroundColor: 'rgba(3,7,18,0.65)' },
  tag: {
    alignSelf: 'flex-start',
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderRadius: 999,
    overflow: 'hidden',
    backgroundColor: '#b74614',
    letterSpacing: 0.6,
  },
  headline: { lineHeight: 29 },
  white: { lineHeight: 20 },
  foot: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12, marginTop: 4 },
  source: { flexShrink: 1, color: '#d1d5db' },
  heading: { gap: 2, marginTop: 12 },
  line: { lineHeight: 18 },
  bleed: { marginHorizontal: -16, flexGrow: 0 },
  row: { gap: 12, paddingHorizontal: 16 },
  promotion: { width: 236, borderRadius: 20, overflow: 'hidden' },
  picture: { height: 132, alignItems: 'center', justifyContent: 'center' },
  texts: { flexGrow: 1, gap: 4, padding: 14 },
  promoted: { lineHeight: 23 },
  action: {
    alignSelf: 'flex-start',
    marginTop: 'auto',
    paddingHorizontal: 14,
    paddingVertical: 8,
    borderRadius: 999,
    overflow: 'hidden',
  },
  site: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 56, paddingHorizontal: 16, borderRadius: 18 },
  siteText: { flex: 1 },
  pressed: { opacity: 0.8 },
});
