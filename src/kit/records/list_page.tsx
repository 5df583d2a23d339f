import { useDeferredValue, useState, type ComponentProps, type ReactElement, type ReactNode } from 'react';

import { finder } from '@/core/text/finder';

import { SearchField } from '../fields/search_field';
import { StatBand } from '../figures/figures';
import { Screen } from '../frame/screen';
import { LoadedList, type ListSource } from '../lists/loaded_list';
import { UI_GLYPHS } from '../look/glyphs';
import { FavoriteButton, type FavoriteEntry } from '../menu/favourites';
import { Empty } from '../states/states';
import { atLeast } from '../values/amounts';

type Figure = ComponentProps<typeof StatBand>['items'][number] & {
  /** It doesn't come from the rows: it needn't wait for them, nor say that there are more. */
  apart?: boolean;
};

interface ListPageProps<Row> {
  title: string;
  /**
   * A function counts the rows: it waits, as the figures do, until those were read. It is told how many show, and what to
   * write behind a count or a sum: "+" while the server has more.
   */
  subtitle?: string | ((shown: number, more: string) => string);
  favourite?: FavoriteEntry;
  /** Further buttons of the header. */
  actions?: ReactNode;
  /** Between the header and the figures, such as whose records these are. */
  bar?: ReactNode;
  figures?: readonly Figure[];
  of: ListSource<Row>;
  /**
   * Between the figures and the search: chips, and, unless the server filters, the rows that they let through and what
   * is chosen.
   */
  filter?: { chips: ReactNode; rows?: readonly Row[]; chosen?: string };
  /** Of the search; a list that is always short has none. */
  placeholder?: string;
  /** Whose rows these are, such as a vehicle's: with another one the search begins anew. */
  about?: string | number;
  /** The texts of a row that the search looks through; not given where the server searches. */
  searched?: (row: Row) => readonly string[];
  /** The `field` of a `useSearch`, where the server searches. */
  search?: Pick<ComponentProps<typeof SearchField>, 'value' | 'onChange' | 'onSubmit'>;
  /** Default: the row's `id`. */
  keyOf?: (row: Row) => string | number;
  renderCard: (row: Row) => ReactElement;
  /** As in `List`. */
  heavy?: boolean;
  live?: boolean;
  /** Above the first card, and scrolled with them. */
  header?: ReactElement;
  empty: ReactElement;
  /** In its place where the search finds nothing; default "No records". */
  notFound?: string;
  onAdd?: () => void;
  /** What it opens is still being read. */
  adding?: boolean;
  /** An editor or a sheet, while one is open. */
  children?: ReactNode;
}

/** Some of the server's lists have rows without one. */
const idOf = (row: unknown, position: number) => (row as { id: number }).id || `at ${position}`;

/** The page of a list of records: figures, a search, and a card for each row. */
export function ListPage<Row>(props: ListPageProps<Row>) {
  const {
    title,
    subtitle,
    favourite,
    actions,
    bar,
    figures,
    of,
    filter,
    placeholder,
    searched,
    about,
    empty,
    notFound,
    onAdd,
  } = props;
  const [typed, setTyped] = useState({ search: '', about });
  const search = typed.about === about ? typed.search : '';
  const setSearch = (text: string) => setTyped({ search: text, about });
  // The letter shows at once; thousands of rows follow without holding up the next one.
  const wanted = useDeferredValue(search).trim();
  const isFound = finder(wanted);
  const rows = filter?.rows ?? of.data;
  const { hasMore = false } = of;
  const found = wanted && searched ? rows?.filter((row) => isFound(...searched(row))) : rows;

  return (
    <Screen
      title={title}
      subtitle={typeof subtitle === 'function' ? of.data && subtitle(found?.length ?? 0, hasMore ? '+' : '') : subtitle}
      align="start"
      actions={
        <>
          {actions}
          {favourite && <FavoriteButton fav={favourite} />}
        </>
      }
      onRefresh={of.reload}
      refreshing={of.loading}
      scroll={false}
    >
      {bar}
      {figures && (
        <StatBand
          items={figures.map((figure) => {
            if (figure.apart) return figure;
            return of.data
              ? { ...figure, value: atLeast(figure.value, hasMore) }
              : { ...figure, value: '—', color: undefined };
          })}
        />
      )}
      {filter?.chips}
      {placeholder !== undefined && (
        <SearchField {...(props.search ?? { value: search, onChange: setSearch })} placeholder={placeholder} />
      )}
      <LoadedList
        of={of}
        rows={found}
        cards
        heavy={props.heavy}
        live={props.live}
        narrowedBy={`${filter?.chosen} ${props.search?.value ?? wanted}`}
        keyOf={props.keyOf ?? idOf}
        renderItem={props.renderCard}
        header={props.header}
        // What the page says when it is empty may not hold: there are rows, but none like that.
        empty={wanted && rows?.length ? <Empty glyph={UI_GLYPHS.search} title={notFound} /> : empty}
        withReason
        onAdd={onAdd}
        adding={props.adding}
      />
      {props.children}
    </Screen>
  );
}
