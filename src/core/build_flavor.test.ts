import { config } from '@/config';

import { buildFlavor, isPatrovaBuild } from './build_flavor';

test('only the build for patrols says that it is one', () => {
  const { flavor } = config;
  expect([isPatrovaBuild(), buildFlavor()]).toEqual([false, 'fleet']);
  config.flavor = 'guard';
  expect(isPatrovaBuild()).toBe(true);
  config.flavor = flavor;
});
