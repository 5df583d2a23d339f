import { parseLoc } from './formatted_loc';

it.each([
  ['[350m] Rue X [=] Depot 4', { distance: '350m', location: 'Rue X', zone: 'Depot 4' }],
  ['[1.2km]Rue X', { distance: '1.2km', location: 'Rue X' }],
  ['[=] Depot [=] more', { location: '---', zone: 'Depot' }],
  ['[12 km] Rue X', { location: '[12 km] Rue X' }],
  ['Rue X [350m]', { location: 'Rue X [350m]' }],
  ['', { location: '---' }],
  ['---', { location: '---' }],
])('%j is taken apart', (text, parts) => {
  expect(parseLoc(text)).toEqual(parts);
});
