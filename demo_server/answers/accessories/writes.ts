import { refused, type Answers, type Context } from '../../context';
import { isConnected, linkTo, stateOf, type Accessory } from './fitted';
import { carryOut, raisedBy } from './happenings';
import { modelNamed } from './models';
import { NEEDED, type Rule } from './rules';
import { publish, siteOf, type Site } from './site';
import { checked, holds, readLines, readValue } from './values';

const done = (msg = '', id = 0) => ({ success: true, msg, id });

type Write = (context: Context, site: Site) => unknown;

const writing = (write: Write) => (context: Context) => {
  if (context.method !== 'POST') return refused('This is changed by a POST only.');
  if (!context.manages) return refused('You may look at the accessories, but not change them.');
  return write(context, siteOf(context.fleet, context.now));
};

const onAccessory = (write: (context: Context, site: Site, accessory: Accessory) => unknown) =>
  writing((context, site) => {
    const { params, vehicles } = context;
    const accessory = site.accessories.find(({ key }) => key === params.key);
    return accessory && vehicles.includes(accessory.vehicle)
      ? write(context, site, accessory)
      : refused('The accessory is no longer in the registry.');
  });

const onSimulated = (write: (context: Context, site: Site, accessory: Accessory) => unknown) =>
  onAccessory((context, site, accessory) =>
    accessory.simulated
      ? write(context, site, accessory)
      : refused('This accessory is a real one, not a simulated one.'),
  );

const invoke = onAccessory(({ params, fleet, now }, site, accessory) => {
  const action = accessory.model.actions.find(({ id }) => id === params.action);
  if (!action) return refused(`${accessory.model.model} has no action "${params.action}".`);
  if (action.unsendable) return refused(`The tracker has no command for "${action.label}".`);
  const given = checked(action.params, readLines(params.params));
  if (typeof given === 'string') return refused(given);
  if (!accessory.simulated && !isConnected(accessory.vehicle, now))
    return refused(`${accessory.vehicle.tag} is not connected to this server.`);
  publish(site, carryOut(fleet, accessory, action, given, now));
  return done();
});

const create = writing(({ params, vehicle, now }, site) => {
  const found = vehicle('vindex');
  const model = modelNamed(params.model);
  if (!found || !model) return refused(found ? 'There is no such model.' : 'There is no such vehicle.');
  if (isConnected(found, now) && !linkTo(found, model)) return refused(`The tracker has no link to a ${model.model}.`);
  let number = 1;
  const keyOf = () => `${found.vindex}.sim-${number}`;
  while (site.accessories.some(({ key }) => key === keyOf())) number++;
  const [label = '', deviceid = ''] = [params.label, params.deviceid];
  site.accessories.push({ key: keyOf(), vehicle: found, model, label, deviceid, simulated: true, made: now, set: {} });
  return done(keyOf());
});

const emit = onSimulated(({ params, now }, site, accessory) => {
  const event = accessory.model.events.find(({ id }) => id === params.event);
  if (!event) return refused(`${accessory.model.model} has no event "${params.event}".`);
  const data = checked(event.params, readLines(params.data));
  if (typeof data === 'string') return refused(data);
  publish(site, [{ accessory, at: now, event: event.id, channel: params.channel || event.channel || '', data }]);
  return done();
});

const force = onSimulated(({ params, fleet, now }, site, accessory) => {
  const property = accessory.model.properties.find(({ id }) => id === params.property);
  if (!property) return refused(`${accessory.model.model} has no property "${params.property}".`);
  const value = readValue(params.value ?? '', property.type);
  if (value === undefined) return refused(`"${property.label}" must be a number.`);
  const was = stateOf(fleet, accessory, now);
  accessory.set[property.id] = value;
  publish(site, raisedBy(accessory, now, stateOf(fleet, accessory, now), was));
  return done();
});

const remove = onSimulated((_, site, accessory) => {
  site.accessories.splice(site.accessories.indexOf(accessory), 1);
  return done();
});

const saveRule = writing(({ params, vehicle, world }, { rules }) => {
  const old = rules.find(({ id }) => id === Number(params.id));
  const text = (name: string) => params[name]?.trim() ?? '';
  const rule: Rule = {
    id: old?.id ?? world.nextId(),
    vindex: Number(params.vindex) || 0,
    label: text('label'),
    model: text('model'),
    event_id: text('event_id'),
    channel: text('channel'),
    cond_expr: text('cond_expr'),
    action: params.action || 'LOG',
    params: params.params ?? '',
    min_interval: Math.max(0, Number(params.min_interval) || 0),
    active: params.active === '0' ? 0 : 1,
  };
  if (Number(params.id) && !old) return refused('Somebody has deleted this rule.');
  if (!rule.label) return refused('The rule needs a name.');
  if (rule.vindex && !vehicle('vindex')) return refused('There is no such vehicle.');
  if (!Object.hasOwn(NEEDED, rule.action)) return refused(`There is no action "${rule.action}".`);
  if (holds(rule.cond_expr, {}) === undefined)
    return refused(`The condition "${rule.cond_expr}" can't be read. Write it like this: level < 10`);
  // The journal goes on showing what the rule was when it ran.
  if (old) rules[rules.indexOf(old)] = rule;
  else rules.push(rule);
  return done('', rule.id);
});

const deleteRule = writing(({ params }, { rules }) => {
  const at = rules.findIndex(({ id }) => id === Number(params.id));
  if (at < 0) return refused('Somebody has deleted this rule.');
  rules.splice(at, 1);
  return done();
});

export const writes: Answers = {
  invoke,
  sim_create: create,
  sim_emit: emit,
  sim_set: force,
  sim_remove: remove,
  rule_save: saveRule,
  rule_delete: deleteRule,
};
