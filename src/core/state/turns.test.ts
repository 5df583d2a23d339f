import { inTurn } from './turns';

test('a change of several records waits for those of each, and the next of any for it', async () => {
  const ended: string[] = [];
  const takes = (name: string, milliseconds: number) => async () => {
    await new Promise((done) => setTimeout(done, milliseconds));
    ended.push(name);
  };
  await Promise.all([
    inTurn(1, takes('first', 50)),
    inTurn([1, 2], takes('both', 20)),
    inTurn('2', takes('second', 0)),
    inTurn(3, takes('another', 0)),
  ]);
  expect(ended).toEqual(['another', 'first', 'both', 'second']);
});
