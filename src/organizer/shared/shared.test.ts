import { elapsedLabel } from './ages';
import { htmlToText } from './html_text';
import { initialsOf } from './names';
import { dueLabel, priorityMeta, statusMeta } from './work_looks';

it.each([
  ['R&eacute;paration de l&#39;alternateur', "Réparation de l'alternateur"],
  ['pression <5 bar, temp >80', 'pression <5 bar, temp >80'],
  ['<p>Called.</p><p>No&nbsp;answer<br />yet</p>', 'Called.\nNo answer\nyet'],
  ['a &lt;b&gt; &amp;amp; <i>c</i>', 'a <b> &amp; c'],
])('"%s" reads as written', (html, text) => {
  expect(htmlToText(html)).toBe(text);
});

it.each([
  ['three words north', 'TN'],
  ['depot', 'DE'],
  ['  ', '?'],
  ['é', 'É'],
])('the initials of "%s" are %s', (name, initials) => {
  expect(initialsOf(name)).toBe(initials);
});

it('ages are told in the largest whole unit', () => {
  const label = (days: number) => elapsedLabel(days, (text) => text);
  expect([0, 1, 6, 7, 29, 30, 364, 730].map(label)).toEqual([
    ...['Today', 'Yesterday', '6 days ago', '1 weeks ago', '4 weeks ago', '1 months ago', '12 months ago'],
    '2 years ago',
  ]);
});

it('a due date is told in hours for two days', () => {
  const label = (minutes: number) => Object.values(dueLabel(minutes) ?? {});
  expect([0, 60, 2879, 2880, -90].map(label)).toEqual([
    ...[
      ['0 min', false],
      ['1 h', false],
      ['47 h', false],
      ['2 j', false],
    ],
    ['1 h', true],
  ]);
  expect([statusMeta(7).label, priorityMeta(9).label, priorityMeta(0).label]).toEqual(['To do', 'Normal', 'Low']);
});
