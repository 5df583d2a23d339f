/*
 * Follows trailers through the tractors that pull them. A trailer has no log of its own here:
 * while coupled, its distance, stops and zone stays are read from its tractor, within the bounds
 * of a shift from couplingsOf. From these, shifts makes a row for each coupling and stands a list
 * of the places where the trailer stood, coupled or alone. The reports turn them into a log,
 * totals or visits, while the current position comes straight from trailerAt.
 */
import { stateAt, type State } from '../../world/days';
import { tripsIn } from '../../world/history';
import { inZone } from '../../world/places';
import { couplingsOf, trailerAt, type Trailer } from '../../world/trailers';
import { waypointAt } from '../../world/waypoints';
import { staysOf } from '../../world/zone_stays';
import { totalOf } from '../cells';
import { chosenZones, place, STOP_MINUTES, sum } from '../facts';
import { asOneList, byTrailer, rowsOf } from '../sections';
import type { Report, Row, Run } from '../types';

const statusOf = ({ say }: Run, coupled: boolean) =>
  coupled ? say('Coupled', 'Attelée') : say('Unhitched', 'Dételée');
/**
 * Option 1 keeps the coupled trailers and 0 the unhitched. Another value equals neither side, so
 * both are kept.
 */
const hasWantedStatus = (run: Run, coupled: boolean) => run.option('attach') !== Number(!coupled);

/** With some zones chosen, only the shifts that led into one of them. */
function shifts(run: Run, trailer: Trailer): Row[] {
  const { tractor } = trailer;
  return couplingsOf(trailer, run.period).flatMap((shift) => {
    const stays = staysOf(tractor, chosenZones(run), shift, run.now);
    // An empty result matters only if zones were chosen; otherwise the shift stays, with no time
    // in zones.
    if (run.narrowed('zoneslist') && !stays.length) return [];
    // A shift that is not over has no ddetach, yet its duration and distance still run up to
    // shift.to. Distance is the difference of two odometer readings: 1,250 km at the end less
    // 1,200 at the start is 50.
    return {
      tag: tractor.tag,
      cnt: 1,
      dattach: shift.from,
      ddetach: shift.over ? shift.to : undefined,
      duration: shift.to - shift.from,
      dist: stateAt(tractor, shift.to).km - stateAt(tractor, shift.from).km,
      delayin: sum(stays, ({ from, to }) => to - from),
      location: place(run, stateAt(tractor, shift.from)),
    };
  });
}

/** Where a trailer stood: behind its tractor at each call, and alone between the shifts. */
function stands(run: Run, trailer: Trailer) {
  const { period, fleet, now } = run;
  const found: { state: State; from: number; to: number; coupled: boolean }[] = [];
  // Marks how far the period has been covered. It moves to the end of each shift, which needs the
  // shifts in order of time.
  let from = period.from;
  // Adds nothing for an empty gap, as when a shift began before the period. In a period from 0 to
  // 100 with a shift from 20 to 60, the trailer is alone from 0 to 20 and from 60 to 100.
  const alone = (to: number) =>
    from < to && found.push({ state: trailerAt(trailer, from).state, from, to, coupled: false });
  for (const shift of couplingsOf(trailer, period)) {
    alone(shift.from);
    // A trip that ends without a stop adds nothing, nor does a stop that was over before the
    // period. One that reaches into the period is counted from the period's start.
    for (const { to, stopped } of tripsIn(fleet, trailer.tractor, shift, STOP_MINUTES, now))
      if (stopped && to.at + stopped > period.from)
        found.push({ state: to, from: Math.max(to.at, period.from), to: to.at + stopped, coupled: true });
    from = shift.to;
  }
  alone(period.to);
  return found;
}

export const TRAILER_REPORTS: Record<string, Report> = {
  TrailersLocation: {
    french: 'Position des remorques',
    effort: 0,
    table: (run) => ({
      columns: ['trailername', 'stsicon', 'date', 'tag', 'location', 'lat', 'lng'],
      sections: asOneList(
        rowsOf(
          byTrailer(run, (trailer) => {
            // The state is that of now, whatever period was chosen.
            const { coupled, since, state } = trailerAt(trailer, run.now);
            const [lat, lng] = state.spot;
            const row = { stsicon: statusOf(run, coupled), date: since, location: place(run, state), lat, lng };
            return hasWantedStatus(run, coupled) ? [{ ...row, tag: coupled ? trailer.tractor.tag : '' }] : [];
          }),
        ),
      ),
      note: run.say(
        'The date is that of the last change of status.',
        'La date est celle du dernier changement d’état.',
      ),
    }),
  },
  TrailersActivityLog: {
    french: 'Journal d’activité des remorques',
    table: (run) => ({
      columns: ['trailername', 'tag', 'dattach', 'ddetach', 'duration', 'dist', 'delayin', 'location'],
      sections: byTrailer(run, (trailer) => shifts(run, trailer)),
    }),
  },
  TrailersActivitySummary: {
    french: 'Synthèse de l’activité des remorques',
    table: (run) => ({
      columns: ['trailername', 'tag', 'cnt', 'duration', 'dist', 'delayin'],
      sections: asOneList(
        rowsOf(
          byTrailer(run, (trailer) => {
            // A trailer without shifts has no total and so no row. As each shift carries cnt 1,
            // the sum is their number.
            const total = totalOf(['cnt', 'duration', 'dist', 'delayin'], shifts(run, trailer));
            return total ? [{ ...total, tag: trailer.tractor.tag }] : [];
          }),
        ),
      ),
    }),
  },
  TrailersAtCustomers: {
    french: 'Remorques chez les clients',
    table: (run) => ({
      columns: ['trailername', 'way', 'datein', 'dateout', 'duration', 'stsicon', 'tag'],
      sections: byTrailer(run, (trailer) =>
        stands(run, trailer).flatMap(({ state: { spot }, from, to, coupled }) => {
          // Where zones overlap, the first one that holds the spot gives the name.
          const zone = chosenZones(run).find((one) => inZone(one, spot));
          // If zones were chosen, just their names count, and a waypoint outside them does not
          // bring a stand in. Otherwise a waypoint's name goes before that of a zone. A stand with
          // neither is dropped.
          const way = (run.narrowed('zoneslist') ? zone : (waypointAt(run.fleet, spot) ?? zone))?.name;
          if (!way || !hasWantedStatus(run, coupled)) return [];
          const tag = coupled ? trailer.tractor.tag : '';
          return { way, datein: from, dateout: to, duration: to - from, stsicon: statusOf(run, coupled), tag };
        }),
      ),
    }),
  },
};
