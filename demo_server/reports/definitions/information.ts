/*
 * Turns the state of a fleet's vehicles into tables: which have gone silent, where they stand,
 * what positions they sent and which have left the fleet. A table function takes a Run and walks
 * its vehicles with byVehicle, except for the list of former vehicles, which starts from the fleet
 * itself. Rows about the present state come from lastKnown, rows about history from momentsOf by
 * way of positions. The sections are then grouped with inGroups, joined with asOneList or left one
 * to a vehicle.
 */
import { alarmName } from '../../world/alarm_table';
import { midnight } from '../../world/clock';
import { DAY, HOUR, lastHeard } from '../../world/days';
import type { Vehicle } from '../../world/fleet_types';
import { formerVehiclesOf } from '../../world/former_vehicles';
import { momentsOf } from '../../world/history';
import { shownNumber } from '../cells';
import { mapOf } from '../drawings/maps';
import { highest, lastKnown, moment } from '../facts';
import { asOneList, byVehicle, groupBy, inGroups, rowsOf, vehicleNames } from '../sections';
import type { Report, Row, Run } from '../types';

/** Kilometres from the top of a map to its bottom at zoom level 10, which shows the whole city. */
const KM_AT_TEN = 13;
/** A working day has some 2000 positions, and a log of more days than these is thinned out. */
const DAYS_IN_FULL = 8;
/**
 * Shared by the two reports that go through the positions themselves, which costs far more than
 * the last known state that the others read.
 */
const EFFORT_OF_POSITIONS = 15;

const modelOf = ({ brand, model }: Vehicle) => `${brand} ${model}`;
const positions = ({ fleet, period, now }: Run, vehicle: Vehicle) => momentsOf(fleet, vehicle, period, now);

export const INFORMATION_REPORTS: Record<string, Report> = {
  Disconnected: {
    french: 'Véhicules déconnectés',
    effort: 0,
    table: (run) => ({
      columns: ['group_name', 'tag', 'driver', 'lastconnect', 'lastconnectd', 'stsicon', 'last_location'],
      sections: inGroups(
        byVehicle(run, (vehicle) => {
          // A vehicle with 0 here passes the test below, as its silence counts from the epoch, and
          // its number of days is then left undefined rather than shown as a huge figure.
          const heard = lastHeard(vehicle, run.now);
          // An option of 0 still means one hour, so a vehicle heard 40 minutes ago is never
          // listed. Days are rounded down: 47 hours of silence show as 1.
          if (run.now - heard < Math.max(1, run.option('offlinedelay')) * HOUR) return [];
          return [
            { ...lastKnown(run, vehicle), lastconnectd: heard ? Math.floor((run.now - heard) / DAY) : undefined },
          ];
        }),
      ),
    }),
  },
  FleetStatus: {
    french: 'État des véhicules',
    effort: 0,
    table: (run) => ({
      columns: [
        'group_name',
        'tag',
        'model',
        'driver',
        'connected',
        'stsicon',
        'speed',
        'odo',
        'lastconnect',
        'last_location',
      ],
      sections: inGroups(byVehicle(run, (vehicle) => [{ ...lastKnown(run, vehicle), model: modelOf(vehicle) }])),
    }),
  },
  FleetLocation: {
    french: 'Localisation',
    effort: 0.02,
    table(run) {
      // A silentFrom of 0 is a real value, not a missing one, so the test is strict; such a
      // vehicle has no row and no mark.
      const located = byVehicle(run, (vehicle) =>
        vehicle.silentFrom === 0 ? [] : [lastKnown(run, vehicle, run.period.to)],
      );
      // Numbered after the vehicles without a place are gone, so the index has no gaps and follows
      // the order of the marks on the map.
      const rows = rowsOf(located).map((row, at): Row => Object.assign(row, { index: at + 1 }));
      // Each zoom level halves the height: level 12 gives 13 / 4 = 3.25 km. The level is held
      // between 0 and 17, so 20 is drawn as 17.
      const km = KM_AT_TEN * 2 ** (10 - Math.min(17, Math.max(0, run.option('mapzoom'))));
      return {
        columns: ['index', 'tag', 'lastconnect', 'stsicon', 'last_location', 'lat', 'lng'],
        sections: asOneList(rows),
        drawing: mapOf(run.mapType, () => ({ km, marks: rows.map(({ lat, lng }) => [Number(lat), Number(lng)]) })),
        note: run.say('Positions at the end of the period.', 'Positions à la fin de la période.'),
      };
    },
  },
  GpsEventsLogSummary: {
    french: 'Synthèse GPS',
    effort: EFFORT_OF_POSITIONS,
    table: (run) => ({
      columns: ['group_name', 'tag', 'start_date', 'end_date', 'days', 'log_count', 'max_daylog'],
      sections: inGroups(
        byVehicle(run, (vehicle) => {
          // The first and last entries serve as start and end, so this relies on positions in
          // order of time. With none sent, the row stays, with zeros and no dates.
          const sent = positions(run, vehicle);
          const days = [...groupBy(sent, ({ at }) => midnight(at)).values()];
          const most = highest(days, ({ length }) => length)?.length ?? 0;
          return [
            {
              start_date: sent[0]?.at,
              end_date: sent.at(-1)?.at,
              days: days.length,
              log_count: sent.length,
              max_daylog: most,
            },
          ];
        }),
      ),
    }),
  },
  GpsEventsLog: {
    french: 'Journal GPS',
    effort: EFFORT_OF_POSITIONS,
    table(run) {
      const { say, period } = run;
      // Days are counted over all vehicles: 4 vehicles for 7 days make 28, and 28 / 8 rounds up to
      // one position in 4. No vehicles or an empty period would give 0, and a remainder by 0
      // matches no index, hence the 1. Positions with an alarm are kept whatever their index.
      const every = Math.ceil((run.vehicles.length * (period.to - period.from)) / DAY / DAYS_IN_FULL) || 1;
      const metric = run.option('speedunit') === 1;
      return {
        // Clients write "km/h" behind whatever stands in a column of speeds.
        columns: ['tag', 'date', metric ? 'info' : 'speed', 'lat', 'lng', 'odo', 'alarm', 'location'],
        sections: byVehicle(run, (vehicle) =>
          positions(run, vehicle)
            .filter(({ alarm }, index) => alarm || index % every === 0)
            .map(({ at, alarm }) => {
              const row = moment(run, vehicle, at);
              // The speed comes in km/h, so 90 becomes 25 m/s, written as text with its own unit.
              if (metric) row.info = `${shownNumber(Number(row.speed) / 3.6, 1, say)} m/s`;
              return Object.assign(row, { alarm: alarm && alarmName(alarm.code, run.language) });
            }),
        ),
        isThinned: every > 1,
        note:
          every > 1
            ? say(
                `One position in ${every}: select less to see all.`,
                `Une position sur ${every} : réduisez la sélection pour tout voir.`,
              )
            : '',
      };
    },
  },
  DeactivatedVeh: {
    french: 'Véhicules désactivés',
    effort: 0,
    // A run with a user lists just the former vehicles whose group still has a vehicle in the run;
    // without a user the whole fleet's are listed.
    table: (run) => ({
      columns: ['tag', 'group_name', 'model', 'dcreated', 'date_disabled', 'odo', 'info'],
      sections: asOneList(
        formerVehiclesOf(run.fleet)
          .filter(({ vehicle }) => !run.user || run.vehicles.some(({ group }) => group === vehicle.group))
          .map(({ vehicle, created, deactivated, reason }) => ({
            ...vehicleNames(run, vehicle),
            model: modelOf(vehicle),
            dcreated: created,
            date_disabled: deactivated,
            odo: vehicle.odometer,
            info: run.say(reason[0], reason[1]),
          })),
      ),
    }),
  },
};
