/*
 * Checks the calls that read and change security rules, drivers, the rating rule, sub-users and
 * fuel profiles against a demo server that keeps what it is sent. Typically a test signs in, saves
 * something and lists it again; `sent` shows the parameters where their form on the wire matters.
 * `server.reply` puts a prepared answer in place of the demo's own, for refusals and for
 * incomplete rows. The tests rely on records that the demo account already has, such as rule 7, so
 * changing that data can break them.
 */
import { Refused } from '@/core/server/replies';
import type { Known } from '@/core/state/effects';
import { useDemoServer } from '@/core/testing';

import {
  checkBadgesDirty,
  createDriverGroup,
  deleteDriver,
  deleteDriverGroup,
  driverPhotoUrl,
  listDriverGroups,
  listDrivers,
  renameDriverGroup,
  saveDriver,
  syncBadges,
  type DriverForm,
} from './drivers';
import { deleteFuelProfile, listFuelProfileGroups, updateFuelProfile } from './fuel_profiles';
import { DEFAULT_SCORE_SETTINGS, getScoreSettings, saveScoreSettings } from './score_settings';
import {
  daysToArray,
  deleteSecurityRule,
  listSecurityRules,
  loadGeoElements,
  loadMailLists,
  loadRuleGroups,
  loadRuleVehicles,
  readIds,
  saveSecurityRule,
  storedRule,
} from './security_rules';
import { createSubUser, deleteSubUser, listSubUsers, updateSubUser } from './sub_users';

const server = useDemoServer();
const KNOWN = {} as Known;

/** What the last request to a form carried. */
const sent = (form: string) => server.asked(form).at(-1)?.params;
/**
 * Throws when nothing matches, so a missing record fails at the lookup and not later at some
 * property of undefined.
 */
const found = <T>(items: readonly T[], is: (item: T) => boolean) => {
  const item = items.find(is);
  if (!item) throw new Error('Not listed');
  return item;
};

describe('security rules', () => {
  const rule = async (id: number) => found(await listSecurityRules(), (one) => one.id === id);

  it('sends only what the rest of the rule leaves a meaning to', async () => {
    await server.signIn();
    // The ids are given unsorted and with a duplicate, the time with seconds, and the distance
    // with a value that this rule has no use for.
    const fast = { ...(await rule(7)), geo_id: ['9', '10', '9'], geo_distance: 3, valid_time1: '08:30:00' };
    await saveSecurityRule({ ...fast, days: daysToArray('0111110') }, KNOWN);
    // Ids are sorted as texts, so `10` stands before `9`, and the duplicate stays. The distance
    // goes out as 0, the time loses its seconds, and the days begin with Sunday: `0111110` leaves
    // out `su` and `sa`.
    expect(sent('SecurityRules')).toMatchObject({
      task: 'update',
      id: '7',
      geo_id: '10,9,9',
      geo_distance: '0',
      valid_time1: '08:30',
      max_speed: '70',
      su: '0',
      mo: '1',
      fr: '1',
      sa: '0',
      speeding_tolerance: '5',
      active: '1',
      dosms: '0',
    });
    // Id 0 makes it a new rule. With these types and this direction it goes out without places,
    // speed limit, tolerance or targets, although `fast` still holds its place ids.
    await saveSecurityRule({ ...fast, id: 0, rule_name: 'New', geo_type: 0, geo_direction: 5, target_type: 1 }, KNOWN);
    expect(sent('SecurityRules')).toMatchObject({
      task: 'new',
      id: '0',
      geo_id: '',
      max_speed: '0',
      speeding_tolerance: '0',
      target_list: '',
    });
  });

  it('keeps every rule as it is sent', async () => {
    await server.signIn();
    for (const before of await listSecurityRules()) {
      // Turning `active` round makes every save a real change, so a save that did nothing would
      // not pass.
      const now = { ...before, active: !before.active };
      await saveSecurityRule(now, KNOWN);
      expect(await rule(before.id)).toEqual(now);
      // A rule in the form in which it was listed must pass through `storedRule` unaltered.
      expect(storedRule(now)).toEqual(now);
    }
  });

  it('fails with the reason when a rule or its deletion is refused', async () => {
    await server.signIn();
    // With id 0 a copy of rule 1 is sent as a new rule, which the server refuses because it has
    // the original.
    await expect(saveSecurityRule({ ...(await rule(1)), id: 0 }, KNOWN)).rejects.toThrow('_REC_EXISTS_');
    await deleteSecurityRule(1);
    // The rule is gone after the first deletion, and a second one must be reported as refused, not
    // pass silently.
    await expect(deleteSecurityRule(1)).rejects.toBeInstanceOf(Refused);
  });

  it('offers the places, groups, vehicles and mailing lists', async () => {
    await server.signIn();
    expect(await loadGeoElements(0)).toEqual([]);
    // Type 0 has no places to choose from, so the empty list is given without asking the server.
    expect(server.asked('SecurityRules')).toEqual([]);
    expect(await loadGeoElements(1)).toContainEqual({ value: '10011', name: 'Port', sub: 'Sites' });
    expect(await loadRuleGroups()).toContainEqual({ value: '1003', name: 'Trucks', sub: undefined });
    expect((await loadRuleVehicles())[0]).toMatchObject({ value: '101' });
    expect(await loadMailLists()).toHaveLength(3);
  });

  it('reads lists of ids and of days', () => {
    // Spaces and empty entries are dropped, duplicates stay, and the order is that of texts: `12,
    // 3,, 12,` becomes `12`, `12`, `3`.
    expect([readIds('12, 3,, 12,'), readIds('9,10'), readIds()]).toEqual([['12', '12', '3'], ['10', '9'], []]);
    expect(daysToArray('0111110')).toEqual([false, true, true, true, true, true, false]);
    // A text that is too short or absent means every day; it must not be read as a rule that
    // applies on no day.
    expect([daysToArray('000'), daysToArray()]).toEqual([Array(7).fill(true), Array(7).fill(true)]);
  });
});

describe('drivers', () => {
  const driver: DriverForm = {
    id: 0,
    drivername: 'Aline Sadi',
    gid: 1,
    mobilephone: '+237 670 1',
    licenceid: 'LT-1',
    category: '2',
    delivery: '2020-01-31',
    expiration: '2030-01-30',
    badgenum: ' 5A 00\t11\n',
    matricule: '',
    address: '',
    email: '',
    infos: '',
  };
  // Takes the first row that the search gives, whoever it is, so the name must be distinctive
  // enough.
  const named = async (name: string) => found((await listDrivers({ query: name })).rows, () => true);

  it('a new driver, his new badge and his end reach the vehicles', async () => {
    await server.signIn();
    expect(await checkBadgesDirty()).toBe(false);
    await saveDriver(driver);
    // Id 0 is sent as an empty `oid`, and all white space is taken out of the badge number, also
    // between its characters.
    expect(sent('DriversSettings')).toMatchObject({ task: 'new', oid: '', badgenum: '5A0011' });
    // Saving the badge leaves the vehicles out of date until `syncBadges` has run, after which the
    // check is false again.
    expect(await checkBadgesDirty()).toBe(true);
    expect(await syncBadges()).toBeGreaterThan(50);
    expect(await checkBadgesDirty()).toBe(false);

    // Looks into the demo server's own data, because the effect on a vehicle cannot be seen in the
    // list of drivers.
    const fleet = server.demo.world.fleet(found(server.demo.world.accounts, ({ id }) => id === 100));
    const { id } = await named('Aline');
    const [vehicle] = fleet.vehicles;
    // The driver is put into the vehicle by hand, so that the renaming and the deletion below have
    // something to act on.
    vehicle!.driver = id;
    await saveDriver({ ...driver, id, drivername: 'Aline Fotso' });
    expect(fleet.drivers.get(vehicle!.driver)?.name).toBe('Aline Fotso');
    await deleteDriver(id);
    // Zero means no driver: the deletion must not leave the vehicle pointing at an id that is
    // gone.
    expect(vehicle!.driver).toBe(0);
  });

  it('sends a photo beside the other fields', async () => {
    await server.signIn();
    // A picked photo may have no name; the upload then goes out as `driver.jpg` with a matching
    // type.
    await saveDriver(driver, { uri: 'file:///photos/aline', name: null });
    const { files, params } = server.asked('DriversSettings').at(-1)!;
    expect(files?.photo).toMatchObject({ name: 'driver.jpg', type: 'image/jpeg' });
    expect(params).toMatchObject({ drivername: 'Aline Sadi', acc_id: '100', acc_sid: '-1' });
    expect((await named('Aline')).pic).toMatch(/^photo-\d+\.jpg$/);

    // An upload must report refusals as other saves do: first a driver who exists already, then a
    // bare text in place of the usual reply.
    await expect(saveDriver(driver, { uri: 'x' })).rejects.toThrow('_REC_EXISTS_');
    server.reply('DriversSettings', 'Too large');
    await expect(saveDriver({ ...driver, drivername: 'B' }, { uri: 'x' })).rejects.toThrow();
  });

  it('says why a group cannot be changed', async () => {
    await server.signIn();
    const [day] = await listDriverGroups();
    // Both this spelling and `Night shift` below are refused, so a different case does not make a
    // name new.
    await expect(createDriverGroup('night shift')).rejects.toThrow('EXISTS');
    await expect(renameDriverGroup(day!.id, day!.name, 'Night shift')).rejects.toThrow('EXISTS');
    await expect(deleteDriverGroup(day!.id)).rejects.toThrow('NOT_EMPTY');
    await createDriverGroup('Trainees');
    const trainees = found(await listDriverGroups(), ({ name }) => name === 'Trainees');
    // An empty group can be deleted, whereas the first group was refused with `NOT_EMPTY`.
    expect(trainees.total).toBe(0);
    await deleteDriverGroup(trainees.id);
    // A refusal can come as a bare text, as a result field or as a false `success`; each must end
    // in the same kind of error.
    for (const reply of ['_ERROR_', { result: '_ERROR_' }, { success: false }]) {
      server.reply('DriversSettings', reply);
      await expect(createDriverGroup('X')).rejects.toBeInstanceOf(Refused);
    }
  });

  it('turns numbers into texts, so that they can be searched', async () => {
    // The row mixes types and lacks fields: the numeric badge 4711 becomes text, the empty group
    // becomes 0 and the missing address for mail an empty text. The total, which the reply does
    // not give, comes out as the one row.
    server.reply('DriversSettings', { rows: [{ oid: '7', name: 'A', gid: '', badgenum: 4711, mobilephone: 6701 }] });
    expect(await listDrivers()).toMatchObject({
      rows: [{ id: 7, drivername: 'A', gid: 0, badgenum: '4711', mobilephone: '6701', email: '' }],
      total: 1,
    });
  });

  it('a large account has 2000 drivers', async () => {
    await server.signIn('large');
    const { rows, total } = await listDrivers({ limit: 2000 });
    expect([rows.length, total]).toEqual([2000, 2000]);
  });

  it.each([
    ['a b/../é#.jpg', '/static/users/photos/a%20b/%C3%A9%23.jpg'],
    ['', undefined],
  ])('the photo %j is at %s', (pic, path) => {
    // The scheme and host are cut off, so the configured server does not matter. Each part of the
    // path is encoded by itself, and `..` is dropped without removing the `a b` before it.
    expect(driverPhotoUrl(pic)?.replace(/^\w+:\/\/[^/]+/, '')).toBe(path);
  });
});

describe('the rating rule', () => {
  it('is read, changed and never doubled', async () => {
    await server.signIn();
    const rule = await getScoreSettings();
    // Zero and a fraction are the values at risk: a zero must not be replaced by the default, nor
    // 0.25 be rounded.
    await saveScoreSettings({ ...rule, 300: 0, '301_threshold': 0.25 });
    expect(await getScoreSettings()).toEqual({ ...rule, 300: 0, '301_threshold': 0.25 });
    // As after a first save whose answer was lost.
    await saveScoreSettings({ ...rule, id: undefined, totalscore: 50 });
    // The save carried no id, yet the rule keeps its old one: the existing rule was changed and no
    // second one made.
    expect(await getScoreSettings()).toMatchObject({ id: rule.id, totalscore: 50 });
    server.reply('DriversScoreSettings', 'Bad gateway');
    await expect(getScoreSettings()).rejects.toThrow();
  });

  it('takes the usual figures where the server has none', async () => {
    server.reply('DriversScoreSettings', { rows: [{ id: '4', 300: '', 301: '0', rulename: '' }] });
    // The empty texts for `300` and `rulename` give way to the defaults, while `0` for `301` is a
    // real figure and stays.
    expect(await getScoreSettings()).toEqual({ ...DEFAULT_SCORE_SETTINGS, id: 4, 301: 0 });
    server.reply('DriversScoreSettings', { rows: [] });
    expect(await getScoreSettings()).toEqual(DEFAULT_SCORE_SETTINGS);
  });
});

describe('sub-users', () => {
  it('a changed phone number leaves rights, language and password as they were', async () => {
    await server.signIn();
    const listed = found(await listSubUsers(), ({ user }) => user === 'p.njoya');
    await updateSubUser(listed, { ...listed, phoneno: '+237 1' });
    expect(found(await listSubUsers(), ({ id }) => id === listed.id)).toEqual({ ...listed, phoneno: '+237 1' });
    // The sign-in shows that saving another field has not touched the password, which the list
    // comparison alone would not prove.
    await expect(server.signIn('p.njoya')).resolves.toMatchObject({ subid: listed.id });

    server.reply('SubUsers', { rows: [{ id: 3, user: 'x', active: '1', is_expire: '1', vgroups: 5 }] });
    const [bare] = await listSubUsers();
    expect(bare).toMatchObject({ active: true, is_expire: true, level: 1 });
    // The first argument is the record as listed, the second the wanted one; giving the same twice
    // shows what an unchanged save sends.
    await updateSubUser(bare!, bare!);
    expect(sent('SubUsers')).toMatchObject({ vgroups: '5', xkey: '' });
    // The row had no `plugins`, so the field is left out altogether, whereas `xkey` goes out
    // empty.
    expect(sent('SubUsers')).not.toHaveProperty('plugins');
  });

  it('a new one can sign in, until he is switched off or deleted', async () => {
    await server.signIn();
    const form = { user: 'aline', fullname: 'Aline', level: 0, email: '', phoneno: '', is_expire: false, expire: '' };
    await createSubUser({ ...form, active: true }, 'secret');
    await expect(createSubUser({ ...form, active: true }, 'secret')).rejects.toThrow('_REC_EXISTS_');
    await server.signIn('aline', 'secret');
    // The session now belongs to the new sub-user, whose level does not allow him to create
    // others.
    await expect(createSubUser({ ...form, user: 'more', active: true }, 'secret')).rejects.toThrow('_NO_RIGHT_');
    // Returns to the account that created him, since the changes below are made from there.
    await server.signIn();
    const aline = found(await listSubUsers('aline'), () => true);
    await updateSubUser(aline, { ...aline, active: false });
    await expect(server.signIn('aline', 'secret')).rejects.toThrow();
    await server.signIn();
    await deleteSubUser(aline.id);
    expect(await listSubUsers('aline')).toEqual([]);
  });
});

test('fuel profiles are changed and deleted in their groups', async () => {
  await server.signIn();
  const [group] = await listFuelProfileGroups('long haul');
  const [profile] = group!.children;
  await updateFuelProfile({ ...profile!, name: 'Long haul', model: '', volume: 412.5 });
  // An empty model is filled with the profile's name, so both come back as `Long haul`.
  expect((await listFuelProfileGroups('long haul'))[0]?.children).toEqual([
    { ...profile, name: 'Long haul', model: 'Long haul', volume: 412.5 },
  ]);
  await expect(updateFuelProfile({ ...profile!, name: 'Yard tank' })).rejects.toThrow('_REC_EXISTS_');
  await deleteFuelProfile(profile!.oid);
  // The search gives no group at all once its one matching profile is gone, not a group without
  // children.
  expect(await listFuelProfileGroups('long haul')).toEqual([]);
  server.reply('FuelProfiles', { children: [{ oid: '1', text: 'A', children: [{ oid: 2, volume: '40.5' }] }] });
  // Ids and the volume arrive as texts and become numbers; the precision, unit and number of tanks
  // that the reply lacks are filled with 100, 1 and 1.
  expect(await listFuelProfileGroups()).toMatchObject([
    { oid: 1, t: 1, children: [{ volume: 40.5, precision: 100, unit: 1, total_cuves: 1 }] },
  ]);
});
