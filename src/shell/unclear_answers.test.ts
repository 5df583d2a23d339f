import { createGuide, deleteGuide, listAllGuides, updateGuide } from '@/backoffice/api/guides';
import { RequestFailed } from '@/core/server/wire';
import type { Known } from '@/core/state/effects';
import { changeRecord, recordMaker, removeRecord } from '@/core/state/record_writes';
import { useDemoServer } from '@/core/testing';
import { deleteSmtpHost, listSmtpHosts, saveSmtpHost } from '@/devices/api/hotline/mail_hosts';
import { createProfile, deleteProfile, listProfiles, updateProfile } from '@/devices/api/trackers/profiles';
import { createGeozone, deleteGeozone, getGeozones, updateGeozone } from '@/fleet/api/geozones';
import { createDriverGroup, deleteDriverGroup, listDriverGroups, renameDriverGroup } from '@/fleet_config/api/drivers';
import { deleteTankProfile, listTankProfiles, saveTankProfile } from '@/fuel_iot/api/profiles';
import { deleteRule, listRules, saveRule } from '@/fuel_iot/api/rules';
import { createGroup, deleteGroup, loadVehicleTree, renameGroup } from '@/history/api/vehicle_settings';
import { deleteProject, listProjects, saveProject } from '@/organizer/api/projects';
import { createMailingList, deleteMailingList, listMailingLists, updateMailingList } from '@/reports/api/mailing_lists';
import { createTask, deleteTask, listTasks, updateTask } from '@/tasks/api/tasks';

import { faultFor } from '../../demo_server/faults';

interface Named {
  id: number;
  name: string;
}

/** `like` is a record of the demonstration, for the fields that matter to nobody here. */
interface Kind<Row extends Named> {
  user?: string;
  list: () => Promise<Row[]>;
  create: (name: string, like: Row) => Promise<unknown>;
  rename: (row: Row, before: string) => Promise<unknown>;
  remove: (id: number) => Promise<unknown>;
}

const kind = <Row extends Named>(calls: Kind<Row>) => calls as unknown as Kind<Named>;

/** One for each way in which the areas send their changes. */
const KINDS: Record<string, Kind<Named>> = {
  geozone: kind({
    list: getGeozones,
    create: (name, like) => createGeozone({ ...like, name }),
    rename: updateGeozone,
    remove: (id) => deleteGeozone(id, {} as Known),
  }),
  'group of drivers': kind({
    list: listDriverGroups,
    create: createDriverGroup,
    rename: ({ id, name }, before) => renameDriverGroup(id, before, name),
    remove: deleteDriverGroup,
  }),
  'group of vehicles': kind({
    list: async () => (await loadVehicleTree()).map(({ oid, text }) => ({ id: oid, name: text })),
    create: createGroup,
    rename: ({ id, name }, before) => renameGroup(id, before, name),
    remove: (id) => deleteGroup(id, {} as Known),
  }),
  'mailing list': kind({
    list: listMailingLists,
    create: (name, like) => createMailingList({ ...like, name }),
    rename: updateMailingList,
    remove: deleteMailingList,
  }),
  'maintenance task': kind({
    list: async () => (await listTasks()).map((task) => ({ ...task, name: task.schedule_name })),
    create: (name, like) => createTask({ ...like, schedule_name: name }),
    rename: (task) => updateTask(task.id, { ...task, schedule_name: task.name }),
    remove: deleteTask,
  }),
  project: kind({
    list: listProjects,
    create: (name, { color }) => saveProject({ name, color }),
    rename: saveProject,
    remove: deleteProject,
  }),
  'automation rule': kind({
    list: async () => (await listRules()).map((rule) => ({ ...rule, name: rule.label })),
    create: (name, like) => saveRule({ ...like, id: 0, label: name }),
    rename: ({ name, ...rule }) => saveRule({ ...rule, label: name }),
    remove: deleteRule,
  }),
  'fuel tank': kind({
    list: listTankProfiles,
    create: (name, like) => saveTankProfile({ ...like, id: 0, name }),
    rename: saveTankProfile,
    remove: deleteTankProfile,
  }),
  'tracker profile': kind({
    user: 'partner',
    list: async () => listProfiles(),
    create: (name, like) => createProfile({ ...like, name }),
    rename: (profile) => updateProfile(profile.id, profile),
    remove: deleteProfile,
  }),
  'mail host': kind({
    user: 'admin',
    list: listSmtpHosts,
    create: (name, like) => saveSmtpHost({ ...like, id: 0, name }),
    rename: saveSmtpHost,
    remove: deleteSmtpHost,
  }),
  manual: kind({
    user: 'admin',
    list: async () => (await listAllGuides()).map((guide) => ({ ...guide, name: guide.title })),
    create: (name, like) => createGuide({ ...like, title: name }),
    rename: (guide) => updateGuide({ ...guide, title: guide.name }),
    remove: deleteGuide,
  }),
};

const UNCLEAR = [
  '<br />\n<b>Fatal error</b>:  Out of memory in <b>/srv/edit.php</b> on line <b>12</b><br />',
  'PHP Fatal error:  Out of memory in /srv/edit.php on line 12',
  '<html><body>Bad gateway</body></html>',
  'Too many connections',
  '',
];

const server = useDemoServer();
const second = () => Promise.reject(new Error('There is one already.'));

/** What every change is answered from now on, whether it is carried out or not. */
function answerChanges(body: string, isCarriedOut: boolean) {
  const { answer } = server.demo;
  server.demo.answer = (request) => {
    if (faultFor({ mode: 'refusing', calls: {} }, request) === 'ok') return answer(request);
    if (isCarriedOut) answer(request);
    return { status: 200, body };
  };
  return () => void (server.demo.answer = answer);
}

/** Fails as long as nothing comes of it, and then works, whatever is answered. */
async function comesThrough(change: () => Promise<unknown>) {
  for (const body of UNCLEAR) {
    const restore = answerChanges(body, false);
    await expect(change()).rejects.toThrow(RequestFailed);
    restore();
  }
  const restore = answerChanges('', true);
  await change();
  restore();
}

test.each(Object.entries(KINDS))(
  'an answer that says nothing is neither a success nor a refusal: %s',
  async (_, { user, list, create, rename, remove }) => {
    await server.signIn(user);
    const before = await list();
    const like = before[0]!;
    const make = recordMaker(list, before);
    const names = async () => (await list()).map(({ name }) => name).filter((name) => /^Unclear/.test(name));

    await comesThrough(() => make({ name: 'Unclear' }, ({ name }) => create(name, like), second));
    expect(await names()).toEqual(['Unclear']);

    const made = (await list()).find(({ name }) => name === 'Unclear')!;
    const read = async () => (await list()).find(({ id }) => id === made.id);
    const send = (row: Named) => rename(row, made.name);
    await comesThrough(() =>
      changeRecord({ of: 'record', was: made, edited: { ...made, name: 'Unclear 2' }, read, send }),
    );
    expect(await names()).toEqual(['Unclear 2']);

    await comesThrough(() => removeRecord(() => remove(made.id), read));
    expect(await names()).toEqual([]);
  },
);
