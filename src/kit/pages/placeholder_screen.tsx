import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { record, text } from '@/core/server/read';
import { codePointOf, Icon, type Glyph } from '@/core/theme/icon';

import { Screen, ScreenHeader, useTones } from '..';
import { Text } from '../look/text';
import { LogoutButton } from '../menu/logout_button';

interface PlaceholderPageProps {
  /** A translation key. */
  title?: string;
  glyph?: Glyph;
  color?: string;
  /** The vehicle that it would be about. */
  tag?: string;
  /** How the page is left; without it the navigator offers the way. */
  leave?: () => void;
  children?: ReactNode;
}

/** Stands for a feature that the application announces but does not offer yet. */
export function PlaceholderPage({
  title = 'In progress',
  glyph = 'hourglass',
  color,
  tag,
  leave,
  children,
}: PlaceholderPageProps) {
  const t = useT();
  const { colors } = useTones();
  const tint = color ?? colors.textTertiary;
  return (
    <>
      {leave && (
        <ScreenHeader title={t(title)} onBack={leave}>
          {tag ? (
            <Text numberOfLines={1} variant="caption" tone="quiet" style={styles.tag}>
              {tag}
            </Text>
          ) : undefined}
        </ScreenHeader>
      )}
      <Screen style={styles.page}>
        <View style={[styles.circle, { backgroundColor: `${tint}15` }]}>
          <Icon glyph={glyph} size={48} color={tint} />
        </View>
        <Text accessibilityRole={leave ? undefined : 'header'} variant="headline" weight="bold" style={styles.title}>
          {t(title)}
        </Text>
        <Text variant="large" tone="quiet" style={styles.text}>
          {t('This feature will be available soon')}
        </Text>
        {children}
      </Screen>
    </>
  );
}

/** Where the page is the whole application, signing out is the only way on. */
export function PlaceholderHome({ title, glyph }: { title: string; glyph: Glyph }) {
  return (
    <PlaceholderPage title={title} glyph={glyph}>
      <LogoutButton variant="secondary" />
    </PlaceholderPage>
  );
}

interface AnyRoute {
  route?: { params?: object };
  navigation?: { goBack: () => void; canGoBack: () => boolean };
}

/**
 * The page for a route whose screen does not exist yet. `title` stands in where the opener names none; `framed` says
 * that the navigator draws the header.
 */
export function announce(title?: string, framed = false) {
  return function PlaceholderScreen({ route, navigation }: AnyRoute) {
    const params = record(route?.params);
    const color = text(params.color);
    return (
      <PlaceholderPage
        title={text(params.title) || title}
        glyph={codePointOf(text(params.glyph)) || undefined}
        color={/^#[\da-f]{6}$/i.test(color) ? color : undefined}
        tag={text(params.tag)}
        leave={framed || !navigation?.canGoBack() ? undefined : navigation.goBack}
      />
    );
  };
}

/** The screen of the routes that are there for announcements alone. */
export const PlaceholderScreen = announce();

const styles = StyleSheet.create({
  page: { alignItems: 'center', justifyContent: 'center' },
  circle: { width: 96, height: 96, borderRadius: 48, alignItems: 'center', justifyContent: 'center' },
  title: { textAlign: 'center' },
  text: { textAlign: 'center' },
  tag: { maxWidth: 110, paddingRight: 12 },
});
