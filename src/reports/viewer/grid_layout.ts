import type { ReportTable } from '../api/reports';
import { formatCell, getColumnLabel, getColumnType, isNumericType } from './column_format';
import type { ColumnType } from './column_table';

export const NUMBER_WIDTH = 36;
const MEASURED_ROWS = 40;
const [LETTER, ROOM, NARROWEST, WIDEST] = [9, 20, 80, 260];

export interface GridColumn {
  /** Of its value in a row. */
  index: number;
  label: string;
  type: ColumnType;
  align: 'left' | 'right' | 'center';
  /** From the grid's left edge. */
  left: number;
  width: number;
}

/** Laid out by the first slice alone, so that nothing moves when another arrives. */
export function layOutColumns({ columns, rows }: ReportTable, t: (text: string) => string): GridColumn[] {
  const measured = rows.slice(0, MEASURED_ROWS);
  let right = NUMBER_WIDTH;
  return columns.map((key, index) => {
    const type = getColumnType(key, rows[0]?.[index]);
    const label = t(getColumnLabel(key));
    const letters = Math.max(label.length, ...measured.map((row) => formatCell(row[index], type).length));
    const width = Math.min(WIDEST, Math.max(NARROWEST, letters * LETTER + ROOM));
    const align = isNumericType(type) ? 'right' : type === 'bool' ? 'center' : 'left';
    right += width;
    return { index, label, type, align, left: right - width, width };
  });
}

export function widthOf(columns: readonly GridColumn[]) {
  const last = columns.at(-1);
  return last ? last.left + last.width : NUMBER_WIDTH;
}

/** The columns that lie at least partly between two places: the index of the first, and that after the last. */
export function columnsBetween(columns: readonly GridColumn[], left: number, right: number) {
  return {
    from: columns.filter((column) => column.left + column.width <= left).length,
    to: columns.filter((column) => column.left < right).length,
  };
}
