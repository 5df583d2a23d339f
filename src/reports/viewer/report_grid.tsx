/*
 * Draws a report's rows as a table that scrolls both ways and asks for further rows as its end
 * comes near. The two scroll offsets are kept in coarse steps; from them and the fixed row height
 * each render works out which rows and columns to draw. Empty space stands in for what is skipped,
 * above the rows and to the left of the cells, so everything keeps its place. Column widths come
 * from the first batch alone, while the rows are those of all batches so far.
 */
import { memo, useEffect, useMemo, useState } from 'react';
import { ActivityIndicator, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Text, TONES, useTones } from '@/kit';
import { useBottomInset } from '@/kit/frame/insets';
import { UNANCHORED } from '@/kit/lists/list';

import type { CellValue, ReportTable } from '../api/reports';
import { formatCell, TICK } from './column_format';
import { columnsBetween, layOutColumns, NUMBER_WIDTH, widthOf, type GridColumn } from './grid_layout';
import type { RunState } from './report_run';

/**
 * The line height of a cell's text before the phone's font scale is applied. The row height is
 * derived from it, so the two must change together.
 */
const LINE = 16;
/** The drawn part follows the finger in steps of so many px, and reaches so far beyond each side of the screen. */
const [STEP, READY_BESIDE, READY_ABOVE_BELOW] = [120, 360, 600];
/** The next slice is asked for when the end is so many screens away. */
const NEAR_END = 0.6;

interface ReportGridProps {
  first: ReportTable;
  state: RunState<ReportTable>;
  title: string;
  /**
   * Can be called again for the same rows, as the effect that calls it also runs when this
   * function changes; a stable one avoids needless calls.
   */
  onMore: () => void;
}

/**
 * The report as a table. Only the cells near the screen are drawn, downwards and sideways. All rows are two lines high,
 * so these follow from the scroll position alone; a FlatList in a busy browser can stop short of its end for good.
 */
export function ReportGrid({ first, state, title, onMore }: ReportGridProps) {
  const t = useT();
  const { tint } = useTones();
  const screen = useWindowDimensions();
  const bottom = useBottomInset();
  // Both offsets are stored in steps, so most small movements set the same value again and cause
  // no new drawing.
  const [left, setLeft] = useState(0);
  const [top, setTop] = useState(0);
  // Rows are drawn again only when this changes.
  const columns = useMemo(() => layOutColumns(first, t), [first, t]);
  const rows = useMemo(() => state.batches.flatMap((batch) => batch.rows), [state.batches]);
  // At a font scale of 1 this is 2 * 16 + 10 = 42 px. It is rounded up to a whole number, and
  // every row must have exactly this height, or the rows would drift from the places computed for
  // them.
  const height = Math.ceil(2 * LINE * screen.fontScale) + 10;
  const { from, to } = columnsBetween(columns, left - READY_BESIDE, left + screen.width + READY_BESIDE);
  // With rows of 42 px and `top` at 1200 this is floor(600 / 42) = 14. Near the top the difference
  // is negative, and `slice` would count a negative index from the end, hence the 0.
  const firstRow = Math.max(0, Math.floor((top - READY_ABOVE_BELOW) / height));
  // The index after the last drawn row; `slice` accepts one beyond the end.
  const lastRow = Math.ceil((top + screen.height + READY_ABOVE_BELOW) / height);
  // 100 rows of 42 px are 4200 px high; on a screen of 800 px this turns true at 4200 - 1280 =
  // 2920. It is also true when the rows don't fill the screen, so a short first batch asks for
  // more without any scrolling.
  const isNearEnd = top + (1 + NEAR_END) * screen.height >= rows.length * height;

  // `rows` is listed although it isn't read: if the end is still near after a batch has arrived,
  // `isNearEnd` doesn't change, and without `rows` nothing would ask for the next one.
  useEffect(() => {
    if (isNearEnd) onMore();
  }, [isNearEnd, rows, onMore]);

  // The sideways scroll view is the outer one, so the header moves with the columns but stays put
  // when the rows scroll. The spinner lies inside that wide sheet and is shifted by `left` to
  // remain in sight.
  return (
    <ScrollView
      horizontal
      scrollEventThrottle={16}
      onScroll={({ nativeEvent }) => setLeft(inSteps(nativeEvent.contentOffset.x))}
      contentContainerStyle={styles.sheet}
    >
      <View role="table" aria-label={title} style={[styles.sheet, { width: widthOf(columns) }]}>
        <Header columns={columns} height={height} />
        <ScrollView
          role="rowgroup"
          scrollEventThrottle={16}
          onScroll={({ nativeEvent }) => setTop(inSteps(nativeEvent.contentOffset.y))}
          style={UNANCHORED}
          contentContainerStyle={{ paddingBottom: bottom }}
        >
          <View style={{ height: rows.length * height, paddingTop: firstRow * height }}>
            {rows.slice(firstRow, lastRow).map((values, at) => (
              <Row key={firstRow + at} position={firstRow + at} {...{ values, columns, from, to, height }} />
            ))}
          </View>
          {state.hasMore && !state.failure ? (
            <View style={[styles.more, { marginLeft: left, width: screen.width }]}>
              <ActivityIndicator accessibilityLabel={t('Loading')} size="small" color={tint} />
            </View>
          ) : null}
        </ScrollView>
      </View>
    </ScrollView>
  );
}

/**
 * 170 becomes 120 and 190 becomes 240. The result is up to 60 px off, which the margins drawn
 * beyond the screen must cover.
 */
const inSteps = (offset: number) => Math.round(offset / STEP) * STEP;

/**
 * Draws every column, not just those near the screen, as there is just one such row.
 */
function Header({ columns, height }: { columns: readonly GridColumn[]; height: number }) {
  const { colors } = useTones();
  const ground = { height, backgroundColor: colors.surfaceSecondary, borderBottomColor: colors.border };
  return (
    <View role="row" style={[styles.row, styles.header, ground]}>
      <Text role="columnheader" variant="note" weight="bold" tone="quiet" style={styles.number}>
        #
      </Text>
      {columns.map(({ index, label, align, width }) => (
        <Text
          key={index}
          role="columnheader"
          numberOfLines={2}
          variant="note"
          weight="bold"
          style={[styles.cell, styles.label, styles[align], { width }]}
        >
          {label}
        </Text>
      ))}
    </View>
  );
}

interface RowProps {
  values: readonly CellValue[];
  /**
   * Counted from 0 over the whole report, not over the drawn part, so that number and stripe stay
   * with the row while scrolling.
   */
  position: number;
  columns: readonly GridColumn[];
  /** The columns that are drawn. */
  from: number;
  /**
   * The index after the last one, as `slice` expects it.
   */
  to: number;
  height: number;
}

/** The elements of a loop are all made anew when one of them changes, which the compiler cannot help. */
const Row = memo(function Row({ values, position, columns, from, to, height }: RowProps) {
  const { colors } = useTones();
  // The width of the columns left out before `from`, set as a margin behind the row number. If the
  // first column is 80 px wide and `from` is 1, this is 116 - 36 = 80. With no column at `from` it
  // is 0, and no cells are drawn either.
  const skipped = (columns[from]?.left ?? NUMBER_WIDTH) - NUMBER_WIDTH;
  return (
    <View
      role="row"
      style={[styles.row, { height, backgroundColor: position % 2 ? colors.surface : colors.background }]}
    >
      <Text
        role="rowheader"
        numberOfLines={1}
        variant="tiny"
        tone="quiet"
        style={[styles.number, { marginRight: skipped }]}
      >
        {position + 1}
      </Text>
      {columns.slice(from, to).map((column) => (
        <Cell key={column.index} column={column} value={values[column.index]} />
      ))}
    </View>
  );
});

/**
 * `column` keeps its identity as long as the layout is not computed anew, so a sideways step
 * mainly draws the cells that come into range.
 */
const Cell = memo(function Cell({ column, value }: { column: GridColumn; value: CellValue | undefined }) {
  const { colors, ink } = useTones();
  const { type, align, width } = column;
  const shown = formatCell(value, type);
  // Green for the tick, faint for the dash; used for `bool` columns only.
  const markColor = shown === TICK ? ink(TONES.darkGreen) : colors.textTertiary;
  return (
    <Text
      role="cell"
      numberOfLines={2}
      variant="caption"
      weight={align === 'right' ? 'semibold' : undefined}
      color={type === 'bool' ? markColor : undefined}
      style={[styles.cell, styles[align], { width }]}
    >
      {shown}
    </Text>
  );
});

const styles = StyleSheet.create({
  sheet: { flexGrow: 1 },
  row: { flexDirection: 'row', alignItems: 'center' },
  header: { borderBottomWidth: 1 },
  number: { width: NUMBER_WIDTH, textAlign: 'center' },
  cell: { paddingHorizontal: 8, lineHeight: LINE },
  label: { textTransform: 'uppercase' },
  left: { textAlign: 'left' },
  right: { textAlign: 'right' },
  center: { textAlign: 'center' },
  more: { padding: 14 },
});
