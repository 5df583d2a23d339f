/** The screens that the user pinned with a heart: one list for the device, whoever signs in. */
import { useEffect, useEffectEvent, useRef } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

import type { RootRoutes, RouteName } from '@/core/navigation/navigation';
import { list as anyList, number, record, rows, text } from '@/core/server/read';
import { storedRecord, useStored } from '@/core/state/stored_record';
import { codePointOf } from '@/core/theme/icon';
import { useColors } from '@/core/theme/theme';

import { IconButton } from '../buttons/icon_button';
import { FAV_PRESETS, type FavouriteLook } from './favourite_presets';

export interface FavoriteEntry extends FavouriteLook {
  /** The code point, which is what is stored. */
  glyph: number;
  /** Tells favourites apart: two of one route are one, unless their parameters differ. */
  key: string;
  route: string;
  params?: object;
}

const STORED_AS = 'torvane_favorites';
const LAUNCH_AFTER = 350;

/** Newest first. */
const favourites = storedRecord<readonly FavoriteEntry[]>(STORED_AS, { read: readStored, missing: [] });

function readStored(stored: unknown): FavoriteEntry[] {
  return rows(anyList(stored)).flatMap((row) => {
    const route = text(row.route);
    if (!route) return [];
    const params = row.params ? record(row.params) : undefined;
    const look = { label: text(row.label) || route, glyph: number(row.glyph), color: text(row.color) };
    return [{ ...row, key: text(row.key) || favKey(route, params), route, params, ...look }];
  });
}

const without = (all: readonly FavoriteEntry[], key: string) => all.filter((fav) => fav.key !== key);

/** Parameters that are left open tell nothing apart: the page is the one that a menu opens without any. */
function favKey(route: string, params: object = {}) {
  const given = JSON.stringify(params);
  return given === '{}' ? route : `${route}::${given}`;
}

/** A favourite of a screen that says itself how it looks. */
export function screenFav<Name extends RouteName>(
  route: Name,
  { label, glyph, color }: FavouriteLook,
  params?: RootRoutes[Name] & object,
): FavoriteEntry {
  return { key: favKey(route, params), route, ...(params && { params }), label, glyph: codePointOf(glyph), color };
}

/** A favourite that looks as its route is known by; `overrides` win. */
export function makeFav(route: RouteName, overrides?: Partial<FavoriteEntry>): FavoriteEntry {
  const look = FAV_PRESETS.get(route) ?? { label: route, glyph: 0, color: '#6b7280' };
  return { ...screenFav(route, look), ...overrides };
}

/** A favourite of one entry of a menu, which the menu launches when it is opened; see `useFavLaunch`. */
export function subFav(route: RouteName, { label, glyph, color }: FavouriteLook): FavoriteEntry {
  const params = { favLaunch: label };
  return { key: favKey(route, params), route, params, label, glyph: codePointOf(glyph), color };
}

export async function getFavorites(): Promise<FavoriteEntry[]> {
  return [...(await favourites.load())];
}

/** True when it was added, false when it was removed. */
export async function toggleFavorite(fav: FavoriteEntry): Promise<boolean> {
  await favourites.load();
  const adds = !favourites.get().some(({ key }) => key === fav.key);
  await favourites.change((all) => (adds ? [fav, ...without(all, fav.key)] : without(all, fav.key)));
  return adds;
}

export async function removeFavorite(key: string): Promise<void> {
  await favourites.change((all) => without(all, key));
}

export function useFavorites() {
  const [favorites] = useStored(favourites);
  return { favorites, toggle: toggleFavorite, remove: removeFavorite };
}

export function useIsFavorite(fav: FavoriteEntry) {
  const { favorites } = useFavorites();
  return { isFav: favorites.some(({ key }) => key === fav.key), toggle: () => toggleFavorite(fav) };
}

interface FavoriteButtonProps {
  fav: FavoriteEntry;
  /** Of the heart; the button around it is as large as a finger. */
  size?: number;
  style?: StyleProp<ViewStyle>;
}

export function FavoriteButton({ fav, size = 20, style }: FavoriteButtonProps) {
  const colors = useColors();
  const { isFav, toggle } = useIsFavorite(fav);
  return (
    <IconButton
      glyph={isFav ? 'heart2' : 'heart3'}
      color={isFav ? '#e0245e' : colors.textTertiary}
      label={isFav ? 'Remove from favorites' : 'Add to favorites'}
      size={size}
      onPress={() => void toggle()}
      style={style}
    />
  );
}

/** For a menu that a favourite opens with the name of one of its entries: launches that entry, once. */
export function useFavLaunch(label: string | undefined, launch: (label: string) => void) {
  const launchLatest = useEffectEvent(launch);
  const launched = useRef(false);
  useEffect(() => {
    if (!label || launched.current) return;
    launched.current = true;
    const timer = setTimeout(() => launchLatest(label), LAUNCH_AFTER);
    return () => clearTimeout(timer);
  }, [label]);
}
