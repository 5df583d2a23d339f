import { entriesOf, NOBODY, recipientsOf, tidied, withNewNumbers, withPeople } from './recipients';

const jean = { id: 1, user: 'jean', fullname: 'Jean', email: 'Jean@fleet.example', phoneno: '+237 690 12 34 56' };
const awa = { id: 2, user: 'awa', fullname: '', email: '', phoneno: '' };
const paul = { id: 3, user: 'paul', fullname: 'Paul', email: 'paul@fleet.example', phoneno: '699 33 44 55' };
const contacts = [jean, awa, paul];

const open = (stored: object) => tidied(withPeople(entriesOf({ ...NOBODY, ...stored }), contacts));

test.each([
  ['an address in other letters', { maillist: 'ana@x.example;jean@FLEET.example' }, [1], 'ana@x.example', '', ''],
  ['a number without its prefix', { sms1: '690123456,677 00 11 22' }, [1], '', '677 00 11 22', ''],
  [
    'strangers',
    { sms1: '690 00 00 01', sms2: '677 00 00 02;699 00 00 03' },
    [],
    '',
    '690 00 00 01',
    '677 00 00 02, 699 00 00 03',
  ],
  ['a number without digits', { sms1: 'office' }, [], '', 'office', ''],
])('finds who is meant by %s', (_, stored, people, emails, sms1, sms2) => {
  expect(open(stored)).toMatchObject({ people, emails, sms1, sms2 });
});

test('what is typed while the sub-users are on their way stays as it is', () => {
  const typed = { ...entriesOf(NOBODY), emails: 'jean@fleet.example; ana@x.example; ', sms1: '677 00 11 22, 69' };
  expect(withPeople(typed, contacts)).toMatchObject({
    people: [1],
    emails: 'ana@x.example; ',
    sms1: '677 00 11 22, 69',
  });
});

test('everybody is told once, and numbers only where that is wanted', () => {
  const entries = {
    people: [2, 1],
    emails: 'JEAN@fleet.example, ana@x.example',
    sms1: '690123456; 677 00 11 22',
    sms2: '699 00 00 03',
  };
  const maillist = 'Jean@fleet.example;ana@x.example';
  expect(recipientsOf({ ...entries, bySms: true }, contacts)).toEqual({
    maillist,
    sms1: '+237 690 12 34 56,677 00 11 22,699 00 00 03',
    sms2: '',
  });
  expect(recipientsOf({ ...entries, bySms: false }, contacts)).toEqual({ maillist, sms1: '', sms2: '' });
});

test.each([
  ['a number that he has got since', '677 00 11 22', '+237 690 12 34 56,677 00 11 22'],
  ['nothing new', '690123456; 677 00 11 22', '690123456; 677 00 11 22'],
  ['none where only others are told by SMS', '699334455', '699334455'],
  ['none where nobody is', '', ''],
])('a colleague who is told of a task brings in %s', (_, sms1, saved) => {
  const stored = { ...NOBODY, maillist: 'jean@fleet.example', sms1 };
  expect(withNewNumbers(stored, open(stored), contacts)).toEqual({ ...stored, sms1: saved });
});
