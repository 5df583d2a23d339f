import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { openByName } from '@/core/navigation/navigation';
import { useAuth, type SessionUser } from '@/core/session/session';
import { useWrite } from '@/core/state/write';
import { Button, Screen, SearchField, SectionTitle, Text } from '@/kit';
import { FavoriteButton, useFavorites, type FavoriteEntry } from '@/kit/menu/favourites';
import { LogoutButton } from '@/kit/menu/logout_button';
import { MenuCard } from '@/kit/menu/menu_card';

import { guardKeyOf } from '@/guard/shared/guard_key';
import { useUnsentMessages } from '@/messaging/shared/unsent';
import { showGuardDemo } from '../navigator/composition';
import { AccountCard } from './account_card';
import { buildSearchIndex, searchMenu, type MoreSearchEntry } from './menu_search';
import { labelFor, type MoreSection } from './more_rows';
import { useServerMenu } from './use_server_menu';

const GLYPH_SIZE = 18;
const VERSION = 'v9.0.0';

/** The last tab: the way to every screen that has no tab of its own. */
export function MoreScreen() {
  const t = useT();
  const { user } = useAuth();
  const { favorites } = useFavorites();
  const { sections, plugins, loading } = useServerMenu();
  const [search, setSearch] = useState('');
  const index = buildSearchIndex({ favorites, sections, plugins, user, t });

  return (
    <Screen>
      {user && <AccountCard user={user} loading={loading} />}
      <View style={styles.search}>
        <SearchField value={search} onChange={setSearch} placeholder={t('Search a menu option…')} />
      </View>
      {search.trim() ? (
        <Results found={searchMenu(index, search)} />
      ) : (
        <>
          {favorites.length > 0 && <Favourites favorites={favorites} />}
          {sections.map((section, position) => (
            <Section key={position} section={section} />
          ))}
        </>
      )}
      <View style={styles.actions}>
        {user && <DemoButton user={user} />}
        <LogoutButton variant="danger" left={useUnsentMessages()} />
      </View>
      <Text variant="caption" tone="quiet" style={styles.version}>
        {VERSION}
      </Text>
    </Screen>
  );
}

function Results({ found }: { found: readonly MoreSearchEntry[] }) {
  const t = useT();
  const rows = found.map(({ route, params, label, ...entry }) => ({
    ...entry,
    title: label,
    onPress: () => openByName(route, params),
  }));
  if (rows.length) return <MenuCard title={t('Results')} rows={rows} glyphSize={GLYPH_SIZE} oneLine />;
  return (
    <View accessibilityLiveRegion="polite">
      <SectionTitle title={t('Results')} />
      <Text tone="quiet" style={styles.none}>
        {t('No result')}
      </Text>
    </View>
  );
}

function Favourites({ favorites }: { favorites: readonly FavoriteEntry[] }) {
  const t = useT();
  const rows = favorites.map((fav) => ({
    glyph: fav.glyph,
    color: fav.color,
    title: labelFor(fav.label, t),
    onPress: () => openByName(fav.route, fav.params),
    control: <FavoriteButton fav={fav} size={18} />,
  }));
  return <MenuCard title={`★ ${t('Favorites')}`} rows={rows} glyphSize={GLYPH_SIZE} oneLine />;
}

function Section({ section }: { section: MoreSection }) {
  const t = useT();
  const rows = section.items.map(({ screen, ...item }) => ({
    ...item,
    title: labelFor(item.label, t),
    onPress: screen && (() => openByName(screen)),
  }));
  return <MenuCard title={labelFor(section.title, t)} rows={rows} glyphSize={GLYPH_SIZE} />;
}

/** Shows a guard's tabs with made-up patrols, to whoever wants to see them. They stay until they are switched off there. */
function DemoButton({ user }: { user: SessionUser }) {
  const t = useT();
  const { write } = useWrite();
  const title = t('Patrova demo data');
  const text = [
    t('Made-up patrols, to try everything. While it is on, nothing reaches your company.'),
    `${t('To come back:')} ${t('More')} › ${t('Developer')}`,
  ].join('\n\n');
  const start = () =>
    write(() => showGuardDemo(guardKeyOf(user)), { ask: { title, text }, unreachable: 'Operation failed' });
  return <Button title={title} variant="secondary" onPress={start} />;
}

const styles = StyleSheet.create({
  search: { borderRadius: 14, overflow: 'hidden' },
  none: { paddingVertical: 24, textAlign: 'center' },
  actions: { gap: 10, marginTop: 12 },
  version: { textAlign: 'center' },
});
