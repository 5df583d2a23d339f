import { RequestFailed } from '../server/wire';
import { groupNamer } from './group_names';

let groups: { id: number; name: string }[];
let isLosing: boolean;
const answer = async () => {
  if (isLosing) throw new RequestFailed('Connection error');
};
const list = jest.fn(async () => groups);
const create = jest.fn(async (name: string) => {
  groups = [...groups, { id: groups.length + 1, name }];
  await answer();
});
const rename = jest.fn(async (id: number, _: string, name: string) => {
  groups = groups.map((group) => (group.id === id ? { id, name } : group));
  await answer();
});
const calls = { list, create, rename };

beforeEach(() => {
  jest.clearAllMocks();
  groups = [{ id: 1, name: 'Day' }];
  isLosing = true;
});

test('a new group whose answer was lost is there; typed anew, it gets the new name', async () => {
  const store = groupNamer(calls, groups);
  list.mockRejectedValueOnce(new RequestFailed('Connection error'));
  await expect(store('Nigth')).rejects.toThrow(RequestFailed);
  await store('Night');
  expect(groups.map(({ name }) => name)).toEqual(['Day', 'Night']);
});

test('the server is told the name that a colleague has given meanwhile', async () => {
  const store = groupNamer(calls, groups);
  groups = [{ id: 1, name: 'Morning' }];
  await store('Noon', { id: 1 });
  expect(rename).toHaveBeenCalledWith(1, 'Morning', 'Noon');
});
