import { lastHeard } from '../../world/days';
import { papersOf } from '../../world/driver_papers';
import type { Vehicle } from '../../world/fleet_types';
import { shownCell } from '../cells';
import type { Column } from '../columns';
import { badge } from '../drawings/badge';
import {
  ALARM_COLUMNS,
  alarmCounts,
  alarmLog,
  alarms,
  daily,
  daysDriven,
  driving,
  highest,
  lastKnown,
  sum,
  trips,
  tripsOfAll,
  workingDay,
} from '../facts';
import { byDriver, groupOf, inGroups } from '../sections';
import type { Report, Row } from '../types';

const BADGE_SWITCHES = [
  ['sgroup', 'group_name'],
  ['sinfo', 'info'],
  ['sphone', 'phoneno'],
  ['semail', 'details'],
  ['saddress', 'address'],
] as const;

/** In a large fleet several vehicles bear one driver's name. */
function tagsOf(vehicles: Vehicle[]): string {
  const [first, ...others] = vehicles;
  return others.length ? `${first?.tag} +${others.length}` : (first?.tag ?? '');
}

export const DRIVER_REPORTS: Record<string, Report> = {
  DriversActivityDaily: {
    french: 'Activité des conducteurs par jour',
    table: (run) => ({
      columns: ['driver', 'day', 'tag', 'str_time', 'stp_time', 'trips', 'dist', 'trip_dur', 'stp_dur', 'max_sp'],
      sections: byDriver(run, (own, vehicles) =>
        vehicles.flatMap((vehicle) =>
          daily(own, trips(own, vehicle), (ofDay) => ({ ...workingDay(ofDay), tag: vehicle.tag })),
        ),
      ),
    }),
  },
  DriversActivitySummary: {
    french: 'Synthèse de l’activité des conducteurs',
    table: (run) => ({
      columns: ['group_name', 'driver', 'tag', 'days', 'trips', 'dist', 'trip_dur', 'avgsp', 'max_sp'],
      sections: inGroups(
        byDriver(run, (own, vehicles) => {
          const driven = tripsOfAll(own, vehicles);
          return [{ ...driving(driven), days: daysDriven(run, driven), tag: tagsOf(vehicles) }];
        }),
      ),
    }),
  },
  DriversAlarmsSummary: {
    french: 'Synthèse des alarmes des conducteurs',
    table: (run) => ({
      columns: ['group_name', 'driver', 'dist', 'alarms', ...ALARM_COLUMNS],
      sections: inGroups(
        byDriver(run, (own, vehicles) => {
          const dist = sum(tripsOfAll(own, vehicles), ({ km }) => km);
          const raised = vehicles.flatMap((vehicle) => alarms(own, vehicle));
          if (!run.option('cpdist')) return [{ ...alarmCounts(raised), dist }];
          return dist ? [{ ...alarmCounts(raised, 1000 / dist), dist }] : [];
        }),
      ),
      ...(run.option('cpdist') && {
        note: run.say('Alarms per 1000 km.', 'Alarmes pour 1000 km.'),
        withoutTotals: true,
      }),
    }),
  },
  DriversAlarmsDetails: {
    french: 'Journal des alarmes des conducteurs',
    table: (run) => ({
      columns: ['driver', 'date', 'tag', 'alarm', 'info', 'speed', 'location'],
      sections: byDriver(run, alarmLog),
    }),
  },
  DriversLocation: {
    french: 'Dernière position des conducteurs',
    effort: 0,
    table: (run) => ({
      columns: ['group_name', 'driver', 'phoneno', 'tag', 'lastconnect', 'stsicon', 'last_location'],
      sections: inGroups(
        byDriver(run, (_, vehicles, { id, phone }) => {
          const his = vehicles.filter(({ driver }) => driver === id);
          const vehicle = highest(his, (one) => lastHeard(one, run.now));
          return [{ ...(vehicle && lastKnown(run, vehicle)), tag: vehicle?.tag, phoneno: phone }];
        }),
      ),
    }),
  },
  DriversBadge: {
    french: 'Badges des conducteurs',
    effort: 0,
    table(run) {
      const printed: Column[] = BADGE_SWITCHES.filter(([name]) => run.option(name)).map(([, column]) => column);
      return {
        columns: ['driver', 'driverid', ...printed],
        sections: byDriver(run, (_run, _vehicles, driver) => {
          const { email, address, licence } = papersOf(run.fleet, driver);
          const row: Row = {
            driverid: String(driver.id),
            group_name: groupOf(run, driver.group),
            info: `${run.say('Licence', 'Permis')} ${licence}`,
            phoneno: driver.phone,
            details: email,
            address,
          };
          const lines = [`N° ${driver.id}`, ...printed.map((column) => shownCell(column, row[column], run.say))];
          return { rows: [row], drawing: badge(run.fleet.account.company, run.entry.color, driver.name, lines) };
        }),
      };
    },
  },
};
