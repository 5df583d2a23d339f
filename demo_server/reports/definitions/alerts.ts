import { alarmName } from '../../world/alarm_table';
import { idlingOf } from '../../world/conduct';
import { HOUR } from '../../world/days';
import type { Vehicle } from '../../world/fleet_types';
import { fuelUsed } from '../../world/fuel';
import { brokenAt, rulesOf } from '../../world/safety_rules';
import { totalOf } from '../cells';
import { ALARM_COLUMNS, alarmCounts, alarmLog, alarms, isOfDriverCamera, moment, trips } from '../facts';
import { byVehicle, groupBy, inGroups } from '../sections';
import type { Report, Run, Table } from '../types';

/** An hour of idling burns as much as this many kilometres. */
const IDLING_KM = 10;

const idlings = (run: Run, vehicle: Vehicle) =>
  idlingOf(vehicle, run.period, run.now).map(({ from, to }) => ({
    start_date: from,
    end_date: to,
    idling: 1,
    duration: to - from,
    fuel_used: fuelUsed(vehicle, ((to - from) / HOUR) * IDLING_KM),
  }));

const cameraSummary = (run: Run): Table => ({
  columns: ['tag', 'driver', 'alarm', 'cnt', 'date'],
  sections: byVehicle(run, (vehicle) => {
    const seen = alarms(run, vehicle).filter(({ code }) => isOfDriverCamera(code));
    return [...groupBy(seen, ({ code }) => code)].map(([code, some]) => {
      return { alarm: alarmName(code, run.language), cnt: some.length, date: some.at(-1)?.at };
    });
  }),
  note: run.say('The date is that of the latest alarm.', 'La date est celle de la dernière alarme.'),
});

const alarmSummary = (run: Run): Table => ({
  columns: ['group_name', 'tag', 'driver', 'alarms', ...ALARM_COLUMNS],
  sections: inGroups(byVehicle(run, (vehicle) => [alarmCounts(alarms(run, vehicle))])),
});

export const ALERT_REPORTS: Record<string, Report> = {
  AlarmsSummary: {
    french: 'Synthèse des alertes',
    effort: 0.6,
    table: (run) => (run.option('template') ? cameraSummary(run) : alarmSummary(run)),
  },
  AlarmsDetails: {
    french: 'Journal des alertes',
    table: (run) => ({
      columns: ['tag', 'date', 'alarm', 'info', 'speed', 'location', 'driver'],
      sections: byVehicle(run, (vehicle) => alarmLog(run, [vehicle])),
    }),
  },
  IdlingSummary: {
    french: 'Synthèse des ralentis',
    effort: 0.6,
    table: (run) => ({
      columns: ['group_name', 'tag', 'driver', 'idling', 'duration', 'fuel_used'],
      sections: inGroups(
        byVehicle(run, (vehicle) => {
          const total = totalOf(['idling', 'duration', 'fuel_used'], idlings(run, vehicle));
          return total ? [total] : [];
        }),
      ),
    }),
  },
  IdlingDetails: {
    french: 'Journal des ralentis',
    effort: 0.6,
    table: (run) => ({
      columns: ['tag', 'start_date', 'end_date', 'duration', 'fuel_used', 'location', 'driver'],
      sections: byVehicle(run, (vehicle) =>
        idlings(run, vehicle).map((row) => ({ ...row, ...moment(run, vehicle, row.start_date) })),
      ),
    }),
  },
  SecurityRules: {
    french: 'Règles de sécurité',
    table(run) {
      const rules = rulesOf(run.fleet).filter(({ id, active }) => active && run.chosen('ruleslist')(id));
      return {
        columns: ['tag', 'date', 'rule', 'speed', 'location', 'driver'],
        sections: byVehicle(run, (vehicle) =>
          trips(run, vehicle)
            .flatMap((trip) =>
              rules.map((rule) => ({
                name: rule.rule_name,
                at: brokenAt(run.fleet, rule, vehicle, trip, run.now) ?? -Infinity,
              })),
            )
            .filter(({ at }) => at >= run.period.from)
            .sort((a, b) => a.at - b.at)
            .map(({ name, at }) => Object.assign(moment(run, vehicle, at), { rule: name })),
        ),
      };
    },
  },
};
