/*
 * Plays recorded finger tracks through SheetMotion and tells from the spied `settle` whether the
 * sheet stayed.
 */
import { SheetMotion } from './motion';

// The lists hold pairs of y and time. The thrown sheet moves only 60 points, but within 40 ms, so
// its speed decides.
it.each([
  ['pulled far', [0, 0, 60, 400, 120, 900], true],
  ['thrown', [0, 0, 30, 20, 60, 40], true],
  ['pulled a little, in moves that were reported together', [0, 0, 30, 300, 45, 301, 50, 390], false],
  ['pulled far and pushed back', [0, 0, 120, 300, 20, 900], false],
  ['touched', [0, 0], false],
])('a sheet that was %s leaves or stays', (_case, moves, leaves) => {
  const motion = new SheetMotion();
  const settled = jest.spyOn(motion, 'settle').mockReturnValue();
  motion.begin({ y: moves[0]!, at: moves[1]! });
  for (let at = 2; at < moves.length; at += 2) motion.drag({ y: moves[at]!, at: moves[at + 1]! });
  motion.release(() => {});
  expect(settled).toHaveBeenCalledTimes(leaves ? 0 : 1);
});
