/*
 * Creates a shipment through the answers and moves the clock on to follow its row from under way
 * to arrived.
 */
import { start } from '../../testing';
import { DAY } from '../../world/days';

it('a shipment arrives when its vehicle enters the destination, and stays there', () => {
  const { clock, ask, own, rows } = start('demo');
  const PORT = 10_011;
  const sent = { number: 'EXP-NEW', vindex: 108, geoid: PORT };
  expect(ask({ ...own, plug: 'ShippingEdit', task: 'new', ...sent })).toMatchObject({ success: true });
  const find = () => rows({ plug: 'Shipping', task: 'list', query: 'exp-new' })[0];
  expect(find()).toMatchObject({ status: 1, geoname: 'Port' });
  clock.now += 3 * DAY;
  const there = find();
  expect(there).toMatchObject({ status: 0 });
  clock.now += DAY;
  // Compares the whole row, so the time and position of the arrival must not move either.
  expect(find()).toEqual(there);
});
