/*
 * Gives drivers and vehicles their marks, which set the alarms raised against the kilometres
 * driven. Trips and alarms are grouped by the same key in marksBy, and marks turns each group into
 * one row. From there overall makes a single row for the period, bulletin a row for each day or
 * month with a bar chart, and ranked puts rows in order of score. The reports differ mainly in
 * which of these they use and in the columns they show.
 */
import { dayText, midnight } from '../../world/clock';
import { scoreOf } from '../../world/conduct';
import type { Happening } from '../../world/events';
import type { Vehicle } from '../../world/fleet_types';
import type { Trip } from '../../world/history';
import { bars, ranking } from '../drawings/charts';
import { ALARM_COLUMNS, alarmCounts, alarms, dayOfTrip, driving, sum, tripsOfAll } from '../facts';
import { asOneList, byDriver, byVehicle, groupBy, inGroups, rowsOf } from '../sections';
import type { Report, Row, Run, Section, Table } from '../types';

/**
 * The columns choose what is shown; the rows hold more figures than these, such as trip_dur.
 */
const MARKS = ['trips', 'dist', ...ALARM_COLUMNS, 'score'] as const;

const marks = (driven: Trip[], raised: Happening[]): Row => ({
  ...driving(driven),
  ...alarmCounts(raised),
  score: scoreOf(
    raised,
    sum(driven, ({ km }) => km),
  ),
});

/** Marks for each day or month, or for the whole period; none where nothing was driven. */
function marksBy<Key>(run: Run, vehicles: Vehicle[], keyOf: (day: number) => Key) {
  // Alarms go by the midnight before them and trips by dayOfTrip. Both pass through keyOf, as the
  // two maps can be joined only on equal keys.
  const raised = groupBy(
    vehicles.flatMap((vehicle) => alarms(run, vehicle)),
    ({ at }) => keyOf(midnight(at)),
  );
  const driven = groupBy(tripsOfAll(run, vehicles), (trip) => keyOf(dayOfTrip(run, trip)));
  // The keys come from the trips, in the order in which they first appear. A day with trips and no
  // alarms is marked with an empty list, while alarms on a day without trips are left out.
  return [...driven].map(([key, some]) => ({ key, row: marks(some, raised.get(key) ?? []) }));
}

/**
 * A constant key puts everything in one group, so the result is one row, or none if nothing was
 * driven.
 */
const overall = (run: Run, vehicles: Vehicle[]) => marksBy(run, vehicles, () => 0).map(({ row }) => row);

/** By the day for a month, by the month for a year. */
function bulletin(run: Run, vehicles: Vehicle[]) {
  const step = stepOf(run);
  // A day stays a number; a month is the first seven characters of the day's text, which all its
  // days share.
  const keyOf = (day: number) => (step === 'day' ? day : dayText(day).slice(0, 7));
  // The key is stored under the name that stepOf gives, and the reports ask stepOf for the column
  // too, so the two agree.
  const rows = marksBy(run, vehicles, keyOf).map(({ key, row }) => Object.assign(row, { [step]: key }));
  return { rows, drawing: bars(rows, step, 'score', run.say) };
}

/**
 * Month 0 stands for the whole year.
 */
const stepOf = (run: Run) => (run.option('month') === 0 ? 'month' : 'day');

/**
 * Equal scores keep their order and still get places of their own: 90, 90 and 80 become 1, 2 and
 * 3. The index is written into the rows after sorting.
 */
const ranked = (sections: Section[]) =>
  rowsOf(sections)
    .sort((a, b) => Number(b.score) - Number(a.score))
    .map((row, place) => Object.assign(row, { index: place + 1 }));

const ofDrivers = (run: Run) => byDriver(run, overall);
const ofVehicles = (run: Run) => byVehicle(run, (vehicle) => overall(run, [vehicle]));

const vehicleBulletins = (run: Run): Table => ({
  columns: ['tag', stepOf(run), 'driver', ...MARKS],
  layout: 'paged',
  sections: byVehicle(run, (vehicle) => bulletin(run, [vehicle])),
});

/**
 * Without a drawing the same table is returned, so both modes of the bulletin can share it.
 */
function vehicleRanking(run: Run, drawn: boolean): Table {
  const rows = ranked(ofVehicles(run));
  return {
    columns: ['index', 'tag', 'driver', ...MARKS],
    layout: 'plain',
    sections: asOneList(rows),
    drawing: drawn ? ranking(rows, 'tag', run.say) : undefined,
  };
}

export const SCORE_REPORTS: Record<string, Report> = {
  DriversScores: {
    french: 'Notes des conducteurs',
    table: (run) => ({ columns: ['group_name', 'driver', ...MARKS], sections: inGroups(ofDrivers(run)) }),
  },
  DriversScoresSummary: {
    french: 'Synthèse des notes des conducteurs',
    table(run) {
      const rows = ranked(ofDrivers(run));
      return {
        columns: ['index', 'driver', 'group_name', 'dist', 'trip_dur', 'alarms', 'score'],
        sections: asOneList(rows),
        drawing: ranking(rows, 'driver', run.say),
      };
    },
  },
  DriversReportCard: {
    french: 'Fiches des conducteurs',
    table: (run) => ({
      columns: ['driver', stepOf(run), ...MARKS],
      layout: 'paged',
      sections: byDriver(run, bulletin),
    }),
  },
  DriversComparaison: { french: 'Comparaison des conducteurs', table: (run) => vehicleRanking(run, true) },
  DriversBulletin: {
    french: 'Bulletin des conducteurs',
    // The columns must follow the spread to replace those of the bulletin; rows, charts and layout
    // stay the same.
    table: (run) => ({
      ...vehicleBulletins(run),
      columns: ['tag', stepOf(run), 'driver', 'trips', 'dist', 'trip_dur', 'max_sp', 'alarms', 'score'],
    }),
  },
  DrivingScoreBulletin: {
    french: 'Bulletin des notes de conduite',
    table(run) {
      // Mode 2 is the plain ranking, 4 the ranking with its chart and 3 the marks by group.
      // Whatever else comes in gives the bulletins.
      const mode = run.option('repmode');
      if (mode === 2 || mode === 4) return vehicleRanking(run, mode === 4);
      if (mode !== 3) return vehicleBulletins(run);
      return {
        columns: ['group_name', 'tag', 'driver', ...MARKS],
        layout: 'grouped',
        sections: inGroups(ofVehicles(run)),
      };
    },
  },
};
