/*
 * Checks the name of an exported file case by case, at a given time of 14:05:12, from the cleaned
 * title through the period to the time.
 */
import { today } from '@/core/time/days';

import { reportFileName } from './file_name';

const week = { date1: '2026-03-02', date2: '2026-03-08' };

// Two equal days are named once, month '2' is padded to "02", and month 0 leaves the year alone.
it.each([
  ['one day', 'Trips Log', { date1: '2026-03-02', date2: '2026-03-02' }, 'Trips_Log_2026-03-02_140512'],
  ['a month, whatever days were sent too', 'Notes', { ...week, year: 2026, month: '2' }, 'Notes_2026-02_140512'],
  ['a whole year', 'Notes', { ...week, year: '2026', month: 0 }, 'Notes_2026_140512'],
  ['no period', 'État', {}, `État_${today()}_140512`],
  ['what would name a folder', ' Excès Groupe/Mois ', week, 'Excès_Groupe_Mois_2026-03-02_2026-03-08_140512'],
])('%s', (_, title, values, name) => expect(reportFileName(title, values, new Date(2026, 2, 9, 14, 5, 12))).toBe(name));
