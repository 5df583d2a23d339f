/*
 * Answers the plug-in's questions about models, fitted accessories, events and rules without
 * changing any of them. Model answers come from the static list, the others from the site, which
 * holds accessories, a bus of happenings, rules and their runs. Rows are narrowed to the vehicles
 * in the caller's context before they are shaped, so a new answer about vehicles needs the same
 * step. Lists of happenings and runs are cut to the latest entries and turned newest first.
 */
import { clientsOf } from '../../clients';
import { refused, type Answers, type Context } from '../../context';
import { dateText } from '../../world/clock';
import { trackerOf } from '../trackers/managed';
import { isConnected, linksOf, linkTo, stateOf, type Accessory } from './fitted';
import { MODELS, modelNamed } from './models';
import { siteOf } from './site';
import type { Action, Event, Model, Param, Property } from './types';

/** Whether a row belongs to a vehicle that this person may see and that was asked for. */
function wanted({ params, vehicles }: Context): (vindex: number) => boolean {
  // A missing, zero or non-numeric vindex becomes 0, which stands for all vehicles the person may
  // see. Asking for a vehicle outside that set matches nothing.
  const one = Number(params.vindex) || 0;
  const seen = new Set(vehicles.map(({ vindex }) => vindex));
  return (vindex) => seen.has(vindex) && (!one || one === vindex);
}

const modelRow = ({ model, vendor, category, descript, links, properties, actions, events }: Model) => ({
  model,
  vendor,
  category,
  descript,
  transports: links.join(', '),
  nb_properties: properties.length,
  nb_actions: actions.length,
  nb_events: events.length,
});

/**
 * Uses ?? and not || so that a bound of 0 survives: a range from 0 to 100 must give a min_value of
 * 0, while a missing range gives null.
 */
const field = ({ id, label, type, unit, range, descript }: Property | Param) => ({
  id,
  label,
  data_type: type,
  unit: unit ?? '',
  descript: descript ?? '',
  min_value: range?.[0] ?? null,
  max_value: range?.[1] ?? null,
});

/**
 * A preset of 0, as the lower temperature limit has, is kept as well. Null is for parameters
 * without a preset.
 */
const paramRow = (param: Param) => ({
  ...field(param),
  required: param.required ?? false,
  allowed: param.allowed ?? [],
  default_value: param.preset ?? null,
});

function affordances({ model, links, properties, actions, events }: Model) {
  // Gives rows of all three kinds the same columns, filled with blanks. It has to be spread first,
  // since the fields after it replace the blanks that apply to that kind.
  const row = (kind: string, { id, label, descript = '' }: Property | Action | Event) => ({
    key: `${model}.${kind}.${id}`,
    kind,
    id,
    label,
    descript,
    transport: links[0] ?? '',
    data_type: '',
    unit: '',
    channel: '',
    min_value: null,
    max_value: null,
    binding: '',
    writable: false,
    invokable: false,
    params: [],
  });
  // Writes the command as a template with its parameters in declared order: set_output becomes
  // "set_output {output} {state}". Reordering an action's params therefore changes the text that
  // clients get.
  const command = ({ id, params = [] }: Action) => [id, ...params.map((param) => `{${param.id}}`)].join(' ');
  return [
    ...properties.map((property) => ({
      ...row('PROPERTY', property),
      ...field(property),
      writable: property.writable ?? false,
      channel: property.channel ?? '',
      binding: `frame:${property.id}`,
    })),
    ...actions.map((action) => ({
      ...row('ACTION', action),
      invokable: !action.unsendable,
      params: (action.params ?? []).map(paramRow),
      binding: action.unsendable ? '' : `command:${command(action)}`,
    })),
    ...events.map((event) => ({
      ...row('EVENT', event),
      channel: event.channel ?? '',
      params: (event.params ?? []).map(paramRow),
    })),
  ];
}

/**
 * Prefers the link that joins this vehicle and model, then the model's first link, then an empty
 * text for a model without links. A simulated accessory counts as connected whatever its vehicle
 * does.
 */
const instanceRow = ({ fleet, now }: Context, accessory: Accessory) => {
  const { key, vehicle, model, label, deviceid, simulated } = accessory;
  return {
    key,
    vindex: vehicle.vindex,
    tag: vehicle.tag,
    model: model.model,
    category: model.category,
    label,
    deviceid,
    main_transport: linkTo(vehicle, model) ?? model.links[0] ?? '',
    simulated,
    connected: simulated || isConnected(vehicle, now),
    state: stateOf(fleet, accessory, now),
  };
};

function compatible({ fleet, vehicle, now }: Context) {
  const found = vehicle('vindex');
  if (!found) return refused('There is no such vehicle.');
  const known = isConnected(found, now);
  // While the vehicle is offline its links are treated as unknown, so each model is offered with
  // its own first link. Once connected, the list shrinks to the models that linkTo finds a link
  // for.
  const rows = MODELS.filter((model) => !known || linkTo(found, model)).map((model) => ({
    ...modelRow(model),
    main_transport: (known ? linkTo(found, model) : model.links[0]) ?? '',
  }));
  // Stays empty both for an offline vehicle and for one without a tracker.
  const driver = known ? (trackerOf(fleet, found)?.model ?? '') : '';
  return { success: true, driver, known, transports: known ? linksOf(found).join(', ') : '', rows };
}

function vehicleRows(context: Context) {
  const { accessories } = siteOf(context.fleet, context.now);
  return context.vehicles.map((vehicle) => {
    // Compares by identity, so the accessories must refer to the same vehicle objects as the
    // context does. A copied vehicle would show no models.
    const models = accessories.filter((one) => one.vehicle === vehicle).map(({ model }) => model);
    return {
      oid: vehicle.vindex,
      tag: vehicle.tag,
      vehiculeid: vehicle.imei,
      familles: new Set(models.map(({ category }) => category)).size,
      models: [...new Set(models.map(({ model }) => model))],
    };
  });
}

/**
 * The cap for events, and the default for the rule log when no limit is given.
 */
const MOST_EVENTS = 200;

export const reads: Answers = {
  catalog: () => ({ success: true, rows: MODELS.map(modelRow) }),
  compatible,
  affordances: ({ params }) => {
    const model = modelNamed(params.model);
    return model ? { success: true, rows: affordances(model) } : refused('There is no such model.');
  },
  instances: (context) => {
    const { accessories } = siteOf(context.fleet, context.now);
    const asked = wanted(context);
    const mine = accessories.filter(({ vehicle }) => asked(vehicle.vindex));
    return { success: true, rows: mine.map((accessory) => instanceRow(context, accessory)) };
  },
  events: (context) => {
    const asked = wanted(context);
    const mine = siteOf(context.fleet, context.now).bus.filter(({ accessory }) => asked(accessory.vehicle.vindex));
    // Takes the end of the list, so the bus must be ordered oldest first. The slice is a copy,
    // which matters because reverse works in place and would otherwise turn the shared bus around.
    const rows = mine.slice(-MOST_EVENTS).reverse();
    return {
      success: true,
      rows: rows.map(({ accessory: { key, vehicle, model, deviceid, simulated }, at, event, channel, data }) => ({
        key,
        at: dateText(at),
        vindex: vehicle.vindex,
        tag: vehicle.tag,
        model: model.model,
        deviceid,
        event_id: event,
        channel,
        data,
        simulated,
      })),
    };
  },
  iot_clients: (context) => ({
    success: true,
    rows: clientsOf(context).map(({ id, company, vehicles }) => ({ userid: id, client: company, vehicules: vehicles })),
  }),
  iot_vehicles: (context) => ({ success: true, rows: vehicleRows(context) }),
  rules_list: (context) => {
    const { rules } = siteOf(context.fleet, context.now);
    // Rules with vindex 0 hold for every vehicle and are shown to everyone, the others just to
    // those who may see their vehicle.
    const mine = rules.filter(({ vindex }) => !vindex || context.vehicles.some((one) => one.vindex === vindex));
    // Gives an empty tag when the fleet has no vehicle under that number.
    const tag = (vindex: number) => context.fleet.byIndex.get(vindex)?.tag ?? '';
    return { success: true, rows: mine.map((rule) => ({ ...rule, tag: tag(rule.vindex) })) };
  },
  rule_log: (context) => {
    const asked = wanted(context);
    // Filters by the vehicle whose happening set the rule off. A run that acted on another
    // vehicle's accessory is still listed under the first.
    const mine = siteOf(context.fleet, context.now).runs.filter(({ cause }) => asked(cause.accessory.vehicle.vindex));
    // A limit of 20 keeps the last 20 runs. A missing, zero or non-numeric one falls back to 200.
    const rows = mine.slice(-(Number(context.params.limit) || MOST_EVENTS)).reverse();
    return {
      success: true,
      rows: rows.map(({ rule, cause: { accessory, at, event }, outcome, detail }) => ({
        rule_id: rule.id,
        at: dateText(at),
        vindex: accessory.vehicle.vindex,
        tag: accessory.vehicle.tag,
        event_key: `${accessory.key}:${event}`,
        action: rule.action,
        outcome,
        detail,
        simulated: accessory.simulated,
      })),
    };
  },
};
