import type { ReportDefinition } from '../../src/reports/catalog/catalog';
import type { Context } from '../context';
import type { Driver, Vehicle } from '../world/fleet_types';
import type { Period } from '../world/history';
import type { Trailer } from '../world/trailers';
import type { Column } from './columns';
import type { Draw } from './drawings/shapes';

/** Moments and durations are milliseconds; each form of a report writes them in its own way. */
export type Value = string | number | boolean | undefined;
export type Row = Partial<Record<Column, Value>>;

export type Say = (english: string, french: string) => string;

/** What a report was asked for, read and checked. Its selections hold only what the person may see. */
export interface Run extends Pick<Context, 'fleet' | 'user' | 'now'> {
  entry: ReportDefinition;
  /** As it was asked for. */
  asked: Period;
  /** The part of it that the platform has records of; it ends before it begins when there is none. */
  period: Period;
  /** Of a report on drivers or trailers, those that they drive or hang on. */
  vehicles: Vehicle[];
  drivers: Driver[];
  /** While the rows of one driver are gathered: what others drove doesn't count. */
  driver?: number;
  trailers: Trailer[];
  language: string;
  say: Say;
  /** A number, a switch or a choice of the form; its default when it was not sent. */
  option(name: string): number;
  /** Whether an id is in a list of the form, where none means all. */
  chosen(name: string): (id: number) => boolean;
  /** Whether such a list names anything. */
  narrowed(name: string): boolean;
  mapType: string;
}

/** The rows of one vehicle, driver or group. */
export interface Section {
  title: string;
  /** The column that the title makes needless on a page. */
  says?: Column;
  rows: Row[];
  drawing?: Draw;
}

/** Sections on pages of their own, one after another, as one list, or as one list without the pages' heads. */
export type Layout = 'paged' | 'grouped' | 'plain' | 'bare';

export interface Table {
  columns: readonly Column[];
  sections: Section[];
  /** Stands above everything. */
  drawing?: Draw;
  /** What a reader must know to take the figures rightly. */
  note?: string;
  /** Rows are left out, and the note says so. */
  isThinned?: boolean;
  /** Its figures are rates, which can't be added up. */
  withoutTotals?: boolean;
  /** Where it does not follow from the form's "Report type". */
  layout?: Layout;
}

export interface Report {
  /** Its English name is the catalogue's. */
  french: string;
  /** The work for one vehicle and day, where that of its trips is 1. With 0 it tells the present and has no period. */
  effort?: number;
  table(run: Run): Table;
}

/** Ends a run with a sentence for whoever asked. */
export class Refusal extends Error {}
