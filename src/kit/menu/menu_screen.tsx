import { use, type ComponentProps, type ReactNode } from 'react';

import { useT, type TextKey } from '@/core/i18n';
import { openByName, type RouteName } from '@/core/navigation/navigation';
import { useColors } from '@/core/theme/theme';

import { Screen } from '../frame/screen';
import { Look } from '../look/area_look';
import { FavoriteButton, makeFav, subFav, useFavLaunch } from './favourites';
import { MenuCard } from './menu_card';
import type { MenuEntry, MenuSection } from './menu_entry';

type Frame = Pick<ComponentProps<typeof Screen>, 'subtitle' | 'bar' | 'onRefresh' | 'refreshing' | 'children'>;

interface MenuScreenProps extends Frame {
  /** An English text, a translation key. */
  title: TextKey;
  sections: readonly MenuSection[];
  /** Above the entries, and scrolled with them. */
  top?: ReactNode;
  /** The menu's own route: a heart in the header makes it a favourite. */
  favourite?: RouteName;
  /** The screen's `route`: each entry has a heart, whose favourite opens this menu and launches the entry. */
  entryFavourites?: { name: RouteName; params?: { favLaunch?: string } };
}

/** An area's menu, drawn from its table of entries. Children stand below the entries. */
export function MenuScreen({ title, sections, top, favourite, entryFavourites, children, ...frame }: MenuScreenProps) {
  const t = useT();
  const { primary } = useColors();
  const accent = use(Look)?.accent ?? primary;
  const shown = sections
    .map((section) => ({ ...section, items: section.items.filter(({ hidden }) => !hidden) }))
    .filter(({ items }) => items.length > 0);

  useFavLaunch(entryFavourites?.params?.favLaunch, (label) => {
    const entry = shown.flatMap(({ items }) => items).find((known) => known.label === label);
    if (entry) opener(entry)?.();
  });

  const rowOf = (entry: MenuEntry) => {
    const { label, desc, glyph, color = accent } = entry;
    const onPress = opener(entry);
    const fav = onPress && entryFavourites && subFav(entryFavourites.name, { label, glyph, color });
    return {
      glyph,
      color,
      title: t(label),
      subtitle: t(desc),
      onPress,
      control: fav && <FavoriteButton fav={fav} size={18} />,
    };
  };
  return (
    <Screen {...frame} title={t(title)} actions={favourite && <FavoriteButton fav={makeFav(favourite)} />}>
      {top}
      {shown.map(({ title: heading, items }, position) => (
        <MenuCard key={position} title={t(heading)} rows={items.map(rowOf)} />
      ))}
      {children}
    </Screen>
  );
}

/** The screen of a menu that is the same for everybody. */
export function menuScreen(title: TextKey, sections: readonly MenuSection[], favourite?: RouteName) {
  return function FixedMenu() {
    return <MenuScreen title={title} sections={sections} favourite={favourite} />;
  };
}

function opener({ screen, report, action }: MenuEntry) {
  if (screen) return () => openByName(screen);
  if (report) return () => openByName('ReportParams', { reportId: report });
  return action && (() => action());
}
