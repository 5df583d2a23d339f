import { storage } from '@/platform/storage/index.fake';

const ANNA = { accid: 100, subid: -1 };
const FORM = { reportId: 'MaxSpeed', name: 'Trucks', params: { vs: [1, 2] } };

/** The stores as a new run of the application reads them. */
function nextRun() {
  let modules!: typeof import('./favorites') & typeof import('./prefs');
  jest.isolateModules(() => {
    jest.doMock('@/platform/storage', () => ({ storage }));
    modules = { ...require('./favorites'), ...require('./prefs') };
  });
  return modules;
}

beforeEach(() => storage.reset());

test('stars and favourites given at one moment are all kept, the last one first', async () => {
  const run = nextRun();
  await Promise.all(['A', 'B', 'C', 'A', 'A', 'B'].map(run.toggleStarredReport));
  const saved = await Promise.all([run.saveReportFavorite(FORM, ANNA), run.saveReportFavorite(FORM, ANNA)]);

  expect(await nextRun().getStarredReportIds()).toEqual(['A', 'C']);
  expect(await nextRun().getReportFavorites()).toEqual([saved[1], saved[0]]);
  expect(saved[0].id).not.toBe(saved[1].id);
});

test('whoever signs in next sees no names of favourites; a partner keeps his in every client', async () => {
  const run = nextRun();
  await run.saveReportFavorite(FORM, ANNA);
  const seen = async (user: object) => (await run.favoritesOf({ ...ANNA, originalPartnerId: 0, ...user })).length;
  expect([await seen({}), await seen({ subid: 8 }), await seen({ accid: 200 })]).toEqual([1, 0, 0]);
  expect(await seen({ accid: 200, originalPartnerId: 50 })).toBe(1);
});

test.each(['read', 'write'])('after a failed %s nothing is lost, and the change is not made later', async (failing) => {
  await nextRun().toggleStarredReport('A');
  await nextRun().saveReportFavorite(FORM, ANNA);
  const run = nextRun();
  if (failing === 'write') await Promise.all([run.getStarredReportIds(), run.getReportFavorites()]);

  storage.failing = true;
  await expect(run.toggleStarredReport('A')).rejects.toThrow();
  await expect(run.saveReportFavorite({ ...FORM, name: 'Failed' }, ANNA)).rejects.toThrow();
  storage.failing = false;

  expect(await run.toggleStarredReport('B')).toEqual(['B', 'A']);
  await run.saveReportFavorite({ ...FORM, name: 'Vans' }, ANNA);
  expect((await nextRun().getReportFavorites()).map(({ name }) => name)).toEqual(['Vans', 'Trucks']);
});

test.each(['null', '{"sel":', '7', '[null,{"id":"1"}]'])('the stored text %s counts as missing', async (stored) => {
  for (const key of ['favorites', 'starred', 'prefs']) storage.entries.set(`torvane_report_${key}`, stored);
  const run = nextRun();
  const read = [run.getReportFavorites(), run.getStarredReportIds(), run.getReportPrefs(ANNA)];
  expect(await Promise.all(read)).toEqual([[], [], {}]);
});

test('a period and a selection written in one step keep each other and the other selections', async () => {
  storage.entries.set('torvane_report_prefs', '{"time1":"08:00","sel":{"D":["7"]}}');
  const run = nextRun();
  await Promise.all([
    run.updateReportPrefs({ date1: '2027-01-05' }, ANNA),
    run.updateReportPrefs({ sel: { V: [1, 2] } }, ANNA),
  ]);
  expect(await nextRun().getReportPrefs(ANNA)).toMatchObject({
    date1: '2027-01-05',
    time1: '08:00',
    sel: { V: [1, 2], D: [7] },
  });
});

test.each([
  ['account', { accid: 200, subid: -1 }],
  ['sub-user', { accid: 100, subid: 8 }],
])('another %s gets the period and inherits no selection', async (_, other) => {
  const run = nextRun();
  await run.updateReportPrefs({ date1: '2027-01-05', sel: { V: [1], D: [7] } }, ANNA);
  expect(await run.getReportPrefs(other)).toEqual({ date1: '2027-01-05' });
  await run.updateReportPrefs({ sel: { V: [9] } }, other);
  expect((await nextRun().getReportPrefs(other)).sel).toEqual({ V: [9], ...other });
});
