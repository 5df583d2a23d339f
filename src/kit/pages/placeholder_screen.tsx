/*
 * Draws a page that tells the user a feature is still to come, from nothing but the route's
 * parameters. Title, tag, glyph and colour are read as loose data, and what is missing or unusable
 * gets a substitute: a standard title, an hourglass, a quiet text colour, or no tag at all.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { record, text } from '@/core/server/read';
import { codePointOf, Icon } from '@/core/theme/icon';

import { Screen, ScreenHeader, useTones } from '..';
import { Text } from '../look/text';

interface Announcement {
  route: { params?: object };
  navigation: { goBack: () => void };
}

/** Stands for a feature that the application announces but does not offer yet. Its opener says which. */
export function PlaceholderScreen({ route, navigation }: Announcement) {
  const t = useT();
  const { colors } = useTones();
  const params = record(route.params);
  const title = t(text(params.title) || 'In progress');
  const tag = text(params.tag);
  const color = text(params.color);
  // Six digits are required because the circle below appends two more for its opacity: `#307dc9`
  // becomes `#307dc915`. A short `#fff` would turn into `#fff15`, which is no colour, so it gives
  // way to the theme's.
  const tint = /^#[\da-f]{6}$/i.test(color) ? color : colors.textTertiary;
  return (
    <>
      <ScreenHeader title={title} onBack={navigation.goBack}>
        {tag ? (
          <Text numberOfLines={1} variant="caption" tone="quiet" style={styles.tag}>
            {tag}
          </Text>
        ) : undefined}
      </ScreenHeader>
      <Screen style={styles.page}>
        <View style={[styles.circle, { backgroundColor: `${tint}15` }]}>
          <Icon glyph={codePointOf(text(params.glyph)) || 'hourglass'} size={48} color={tint} />
        </View>
        <Text variant="headline" weight="bold" style={styles.title}>
          {title}
        </Text>
        <Text variant="large" tone="quiet" style={styles.text}>
          {t('This feature will be available soon')}
        </Text>
      </Screen>
    </>
  );
}

const styles = StyleSheet.create({
  page: { alignItems: 'center', justifyContent: 'center' },
  circle: { width: 96, height: 96, borderRadius: 48, alignItems: 'center', justifyContent: 'center' },
  title: { textAlign: 'center' },
  text: { textAlign: 'center' },
  tag: { maxWidth: 110, paddingRight: 12 },
});
