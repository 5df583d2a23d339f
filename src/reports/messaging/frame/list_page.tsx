import { useState, type ComponentProps, type ReactElement, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import type { RouteName } from '@/core/navigation/navigation';
import type { Loaded } from '@/core/state/load';
import { LoadedList, Screen, SearchField, StatBand } from '@/kit';
import { FavoriteButton, makeFav } from '@/kit/menu/favourites';

interface ListPageProps<Row> {
  route: RouteName;
  title: string;
  /** It and the figures count the rows, so they wait until those were read. */
  subtitle: string;
  figures: ComponentProps<typeof StatBand>['items'];
  of: Loaded<readonly Row[]>;
  /** Between the figures and the search: chips, and the rows that they let through. */
  filter?: { chips: ReactNode; rows: readonly Row[] };
  placeholder: string;
  /** The texts of a row that the search looks through. */
  searched: (row: Row) => readonly string[];
  renderCard: (row: Row) => ReactElement;
  empty: ReactElement;
  onAdd?: () => void;
  /** An editor, while one is open. */
  children?: ReactNode;
}

/** The page of every list of messaging: figures, a search, and a card for each row. */
export function ListPage<Row extends { id: number }>(props: ListPageProps<Row>) {
  const { route, title, subtitle, figures, of, filter, placeholder, searched, renderCard, empty, onAdd } = props;
  const [search, setSearch] = useState('');
  const wanted = search.trim().toLowerCase();
  const rows = filter?.rows ?? of.data;
  const found = wanted
    ? rows?.filter((row) => searched(row).some((text) => text.toLowerCase().includes(wanted)))
    : rows;

  return (
    <Screen
      title={title}
      subtitle={of.data && subtitle}
      align="start"
      actions={<FavoriteButton fav={makeFav(route)} />}
      onRefresh={of.reload}
      refreshing={of.loading}
      scroll={false}
    >
      <StatBand items={of.data ? figures : figures.map(({ label }) => ({ label, value: '—' }))} />
      {filter?.chips}
      <SearchField value={search} onChange={setSearch} placeholder={placeholder} />
      <LoadedList
        of={of}
        rows={found}
        keyOf={({ id }) => id}
        renderItem={(row) => <View style={styles.place}>{renderCard(row)}</View>}
        empty={empty}
        withReason
        onAdd={onAdd}
      />
      {props.children}
    </Screen>
  );
}

const styles = StyleSheet.create({ place: { marginHorizontal: 12, marginTop: 10 } });
