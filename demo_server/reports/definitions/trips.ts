/*
 * Reports on trips and the stops that follow them. The list from trips is the common source:
 * driving sums it up, daily splits it by day, and ends and stopRow add places and odometer
 * readings. A trip holds the stop after it, as its end point and the length of the stop, so lists
 * of stops are made from trips too. The two map reports draw from the same list as their rows.
 */
import type { Vehicle } from '../../world/fleet_types';
import { fuelUsed } from '../../world/fuel';
import { pathOf, type Trip } from '../../world/history';
import { waypointAt } from '../../world/waypoints';
import { mapOf } from '../drawings/maps';
import { alarmCounts, alarms, daily, daysDriven, driving, place, sum, trips, workingDay } from '../facts';
import { byVehicle, inGroups } from '../sections';
import type { Report, Row, Run } from '../types';

/** Where a run of trips began and ended. */
function ends(run: Run, driven: Trip[]): Row {
  // Needs the trips in order of time, as it takes the start of the first and the end of the last.
  // A single trip serves as both, and an empty list gives an empty row.
  const [from, to] = [driven[0]?.from, driven.at(-1)?.to];
  return from && to ? { str_loc: place(run, from), stp_loc: place(run, to), str_odo: from.km, stp_odo: to.km } : {};
}

/**
 * The list of one trip lets the helpers for whole runs describe a single trip as well.
 */
const tripRow = (run: Run, trip: Trip) => Object.assign(driving([trip]), ends(run, [trip]));

/** A vehicle that is still on its way when the period ends has not stopped there. */
const stopsOf = (run: Run, vehicle: Vehicle) => trips(run, vehicle).filter(({ stopped }) => stopped > 0);

/**
 * The stop begins where the trip ends, and stopped is a length of time, so the departure is the
 * sum of the two.
 */
const stopRow = (run: Run, { to, stopped }: Trip): Row => {
  return { datein: to.at, dateout: to.at + stopped, stp_dur: stopped, location: place(run, to) };
};

export const TRIP_REPORTS: Record<string, Report> = {
  Summary: {
    french: 'Synthèse globale',
    table: (run) => ({
      columns: [
        'group_name',
        'tag',
        'driver',
        'trips',
        'dist',
        'trip_dur',
        'max_sp',
        'overspeed',
        'alarms',
        'fuel_used',
        'stp_odo',
      ],
      sections: inGroups(
        byVehicle(run, (vehicle) => {
          // A vehicle that did not move still has its row here, with alarms and no final odometer
          // reading, so the whole selection can be seen.
          const driven = trips(run, vehicle);
          // Worked out from the kilometres of these trips, so it covers the same ground as the
          // distance beside it.
          const used = {
            fuel_used: fuelUsed(
              vehicle,
              sum(driven, ({ km }) => km),
            ),
          };
          // Alarms are counted over the whole period, also those raised outside the trips.
          return [{ ...driving(driven), ...alarmCounts(alarms(run, vehicle)), ...used, stp_odo: driven.at(-1)?.to.km }];
        }),
      ),
    }),
  },
  StartStopDaily: {
    french: 'Trajets par jour',
    // With workingDay as the summary of a day's trips, daily makes the rows.
    table: (run) => ({
      columns: ['tag', 'day', 'str_time', 'stp_time', 'trips', 'dist', 'trip_dur', 'stp_dur', 'avgsp', 'max_sp'],
      sections: byVehicle(run, (vehicle) => daily(run, trips(run, vehicle), workingDay)),
    }),
  },
  StartStopDetails: {
    french: 'Journal des trajets',
    table: (run) => ({
      columns: [
        'tag',
        'start_date',
        'str_loc',
        'end_date',
        'stp_loc',
        'dist',
        'trip_dur',
        'stp_dur',
        'avgsp',
        'max_sp',
        'driver',
      ],
      sections: byVehicle(run, (vehicle) => trips(run, vehicle).map((trip) => tripRow(run, trip))),
    }),
  },
  StartStopSummary: {
    french: 'Synthèse des trajets',
    table: (run) => ({
      columns: [
        'group_name',
        'tag',
        'start_date',
        'end_date',
        'days',
        'trips',
        'dist',
        'trip_dur',
        'stp_dur',
        'avgsp',
        'max_sp',
      ],
      sections: inGroups(
        byVehicle(run, (vehicle) => {
          const driven = trips(run, vehicle);
          // Unlike in the global summary, a vehicle without trips is left out.
          return driven.length ? [{ ...driving(driven), days: daysDriven(run, driven) }] : [];
        }),
      ),
    }),
  },
  TrkMonitor: {
    french: 'Suivi des itinéraires',
    // A day's row joins its working hours with its first and last place. stp_waypoints counts
    // stops and not places: two stops at the same waypoint make 2, and a trip without a stop after
    // it adds nothing.
    table: (run) => ({
      columns: [
        'tag',
        'day',
        'str_time',
        'str_loc',
        'stp_time',
        'stp_loc',
        'str_odo',
        'stp_odo',
        'dist',
        'stp_waypoints',
      ],
      sections: byVehicle(run, (vehicle) =>
        daily(run, trips(run, vehicle), (ofDay) => ({
          ...workingDay(ofDay),
          ...ends(run, ofDay),
          stp_waypoints: ofDay.filter(({ to, stopped }) => stopped && waypointAt(run.fleet, to.spot)).length,
        })),
      ),
    }),
  },
  TrkMonitorWayPoints: {
    french: 'Visites des points d’intérêt',
    table: (run) => ({
      columns: ['tag', 'way', 'datein', 'dateout', 'stp_dur', 'location', 'driver'],
      sections: byVehicle(run, (vehicle) =>
        stopsOf(run, vehicle).flatMap((trip) => {
          // Stops away from any waypoint give an empty list, which flatMap removes.
          const way = waypointAt(run.fleet, trip.to.spot)?.name;
          return way ? { ...stopRow(run, trip), way } : [];
        }),
      ),
    }),
  },
  StartStopMaps: {
    french: 'Arrêts sur carte',
    table: (run) => ({
      columns: ['tag', 'index', 'datein', 'dateout', 'stp_dur', 'location', 'lat', 'lng'],
      layout: 'paged',
      sections: byVehicle(run, (vehicle) => {
        // Rows and marks both come from this list in the same order, so the third mark belongs to
        // the row with index 3.
        const stops = stopsOf(run, vehicle);
        return {
          rows: stops.map((trip, at) => ({
            ...stopRow(run, trip),
            index: at + 1,
            lat: trip.to.spot[0],
            lng: trip.to.spot[1],
          })),
          drawing: mapOf(run.mapType, () => ({ marks: stops.map(({ to }) => to.spot) })),
        };
      }),
    }),
  },
  TrkMonitorMaps: {
    french: 'Itinéraires sur carte',
    table: (run) => ({
      columns: ['tag', 'index', 'start_date', 'str_loc', 'stp_loc', 'dist', 'trip_dur'],
      layout: 'paged',
      sections: byVehicle(run, (vehicle) => {
        // Marks are set at the end of every trip, even one that is still under way at the end of
        // the period, so that each path has its end marked. That differs from the map of stops,
        // which leaves such a trip out.
        const driven = trips(run, vehicle);
        return {
          rows: driven.map((trip, at) => Object.assign(tripRow(run, trip), { index: at + 1 })),
          drawing: mapOf(run.mapType, () => ({
            paths: driven.map((trip) => pathOf(vehicle, trip)),
            marks: driven.map(({ to }) => to.spot),
          })),
        };
      }),
    }),
  },
};
