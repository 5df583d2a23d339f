/*
 * Keeps the fuel tank profiles of a fleet in named groups and lets users search, change and delete
 * them. groupsOf holds the groups for each fleet, and the handlers work on those same objects, so
 * a change shows in the next list. Update and delete share onKnown, which finds the profile and
 * refuses unknown ids.
 */
import { refused, type Answers, type Context } from '../../context';
import { perAccount } from '../../world/kept';
import { DONE, managing } from '../messaging/records';

const FORM = 'frm/FuelProfiles/items';

interface Profile {
  oid: number;
  name: string;
  model: string;
  volume: number;
  volume2: number;
  precision: number;
  unit: number;
  total_cuves: number;
  input_switch: number;
}

/**
 * Later spreads win: more overrides the plain values. The long haul T480 thus gets volume2 300,
 * two tanks and precision 97.5, but keeps unit 1 and input_switch 1.
 */
const tank = (oid: number, name: string, volume: number, more: Partial<Profile> = {}): Profile => {
  const plain = { model: name, volume2: 0, precision: 100, unit: 1, total_cuves: 1, input_switch: 1 };
  return { oid, name, volume, ...plain, ...more };
};

/** The tanks of the models that the fleets drive, and of what stands in a yard. */
const groupsOf = perAccount(({ vehicles }) =>
  vehicles.length
    ? [
        {
          oid: 1,
          text: 'Trucks and buses',
          profiles: [
            tank(11, 'Hagen T480', 380, { precision: 97.5 }),
            tank(12, 'Hagen T480 long haul', 380, { volume2: 300, total_cuves: 2, precision: 97.5 }),
            tank(13, 'Hagen T360', 380),
            tank(14, 'Volkar FX', 380, { precision: 95, input_switch: 2 }),
            tank(15, 'Volkar B30', 160),
          ],
        },
        {
          oid: 2,
          text: 'Vans and cars',
          profiles: [
            tank(21, 'Berlan Cargo 3', 70),
            tank(22, 'Kimoto Box', 70, { precision: 98 }),
            tank(23, 'Tarona City', 45),
            tank(24, 'Tarona Crest', 60),
          ],
        },
        {
          oid: 3,
          text: 'Generators and yard tanks',
          profiles: [
            tank(31, 'Generator 60 kVA', 52.5, { unit: 2, input_switch: 3 }),
            tank(32, 'Yard tank', 5000, { precision: 99 }),
          ],
        },
      ]
    : [],
);

/**
 * Wraps the work in managing and passes on the array that holds the profile, which deletion needs.
 * A missing oid becomes NaN, which equals no id, and ends in the refusal.
 */
const onKnown = (work: (context: Context, profile: Profile, profiles: Profile[]) => unknown) =>
  managing((context) => {
    for (const { profiles } of groupsOf(context.fleet)) {
      const profile = profiles.find(({ oid }) => oid === Number(context.params.oid));
      if (profile) return work(context, profile, profiles);
    }
    return refused('_NOT_FOUND_');
  });

export const fuelProfileAnswers: Answers = {
  [`${FORM}/list`]: ({ fleet, params }) => {
    const wanted = (params.query ?? '').trim().toLowerCase();
    const groups = groupsOf(fleet).map(({ oid, text, profiles }) => {
      // An empty query is part of every name, so all profiles stay.
      const children = profiles.filter(({ name }) => name.toLowerCase().includes(wanted));
      return { oid, text, t: children.length, children };
    });
    // A search drops groups without a match; a plain list keeps even those emptied by deletion.
    // Searching for tarona leaves only the second group, with t at 2.
    return wanted ? groups.filter(({ t }) => t) : groups;
  },
  [`${FORM}/update`]: onKnown(({ params, fleet }, profile) => {
    const name = params.name?.trim();
    if (!name) return refused('_EMPTY_NAME_');
    // Names must be unique across all groups, not just within one; the profile itself is left out,
    // so it may keep its name.
    const all = groupsOf(fleet).flatMap(({ profiles }) => profiles);
    if (all.some((other) => other !== profile && other.name.toLowerCase() === name.toLowerCase()))
      return refused('_REC_EXISTS_');
    // Written as a negation so that NaN is refused along with zero and negative numbers. The
    // volume must therefore be sent with each update.
    if (!(Number(params.volume) > 0)) return refused('_WRONG_VOLUME_');
    // A field not sent keeps its old value; one that is sent but empty or unreadable becomes 0.
    const given = (key: keyof Profile) => Number(params[key] ?? profile[key]) || 0;
    const tanks = { volume: given('volume'), volume2: given('volume2'), total_cuves: given('total_cuves') };
    const sensor = { precision: given('precision'), unit: given('unit'), input_switch: given('input_switch') };
    // A missing model takes the new name, not the earlier model.
    Object.assign(profile, { name, model: params.model ?? name, ...tanks, ...sensor });
    return DONE;
  }),
  [`${FORM}/delete`]: onKnown((_, profile, profiles) => {
    // Cuts the profile out of the stored array itself; a filtered copy would leave the list as it
    // was.
    profiles.splice(profiles.indexOf(profile), 1);
    return DONE;
  }),
};
