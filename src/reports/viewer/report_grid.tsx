import { memo, useMemo, useState } from 'react';
import { ActivityIndicator, FlatList, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Text, TONES, useTones } from '@/kit';
import { useBottomInset } from '@/kit/frame/insets';
import { UNANCHORED } from '@/kit/lists/list';

import type { CellValue, ReportTable } from '../api/reports';
import { formatCell, TICK } from './column_format';
import { columnsBetween, layOutColumns, NUMBER_WIDTH, widthOf, type GridColumn } from './grid_layout';
import type { RunState } from './report_run';

const LINE = 16;
/** Sideways the grid follows the finger in such steps, and has so much ready on either side of the screen. */
const [STEP, READY] = [120, 360];

interface ReportGridProps {
  first: ReportTable;
  state: RunState<ReportTable>;
  title: string;
  onMore: () => void;
}

/** The report as a table. Only the cells near the screen are drawn, downwards and sideways. */
export function ReportGrid({ first, state, title, onMore }: ReportGridProps) {
  const t = useT();
  const { tint } = useTones();
  const screen = useWindowDimensions();
  const bottom = useBottomInset();
  const [scrolled, setScrolled] = useState(0);
  // Rows are drawn again only when this changes.
  const columns = useMemo(() => layOutColumns(first, t), [first, t]);
  const { from, to } = columnsBetween(columns, scrolled - READY, scrolled + screen.width + READY);
  const rows = state.batches.flatMap((batch) => batch.rows);
  // All rows are two lines high, so that the list knows where each is without drawing it.
  const height = Math.ceil(2 * LINE * screen.fontScale) + 10;

  return (
    <ScrollView
      horizontal
      scrollEventThrottle={50}
      onScroll={({ nativeEvent }) => setScrolled(Math.round(nativeEvent.contentOffset.x / STEP) * STEP)}
      contentContainerStyle={styles.sheet}
    >
      <View role="table" aria-label={title} style={[styles.sheet, { width: widthOf(columns) }]}>
        <Header columns={columns} height={height} />
        <FlatList
          data={rows}
          renderItem={({ item, index }) => (
            <Row values={item} position={index} columns={columns} from={from} to={to} height={height} />
          )}
          keyExtractor={(_, index) => String(index)}
          getItemLayout={(_, index) => ({ index, length: height, offset: index * height })}
          initialNumToRender={12}
          maxToRenderPerBatch={8}
          windowSize={3}
          onEndReached={onMore}
          onEndReachedThreshold={0.6}
          ListFooterComponent={
            state.hasMore ? (
              <View style={[styles.more, { marginLeft: scrolled, width: screen.width }]}>
                <ActivityIndicator accessibilityLabel={t('Loading')} size="small" color={tint} />
              </View>
            ) : undefined
          }
          style={UNANCHORED}
          contentContainerStyle={{ paddingBottom: bottom }}
        />
      </View>
    </ScrollView>
  );
}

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
  position: number;
  columns: readonly GridColumn[];
  /** The columns that are drawn. */
  from: number;
  to: number;
  height: number;
}

/** A list makes the elements of all its rows anew whenever it changes, which the compiler cannot help. */
const Row = memo(function Row({ values, position, columns, from, to, height }: RowProps) {
  const { colors } = useTones();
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

const Cell = memo(function Cell({ column, value }: { column: GridColumn; value: CellValue | undefined }) {
  const { colors, ink } = useTones();
  const { type, align, width } = column;
  const shown = formatCell(value, type);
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
