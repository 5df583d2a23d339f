import { flag, integer, number, parseJson, rows, text } from './read';
import { failureInWords, inWords, MAY_EXIST } from './failure_texts';
import { accepted, carriedOut, confirmed, gotNoAnswer, Refused } from './replies';
import { RequestFailed } from './wire';

/** What became of a change, by each way to judge its reply: '?' where nobody knows, else why it was refused. */
const outcomesOf = (reply: unknown) =>
  [accepted, carriedOut, confirmed].map((judge) => {
    try {
      return judge(reply) === reply && 'done';
    } catch (failure) {
      return gotNoAnswer(failure) ? '?' : (failure as Refused).message;
    }
  });

const WARNING = 'Warning: Undefined variable in /srv/edit.php on line 12';

test.each([
  [{ success: true, msg: 'Saved' }, 'done', 'done', 'done'],
  [{ success: 'true' }, 'done', 'done', 'done'],
  [{ success: false, msg: 'No credit' }, 'No credit', 'No credit', 'No credit'],
  [{ success: false, errors: { msg: 'captcha' } }, 'captcha', 'captcha', 'captcha'],
  [{ success: 'false' }, '', '', ''],
  [{ msg: '_SQL_ERROR_' }, '_SQL_ERROR_', '_SQL_ERROR_', '_SQL_ERROR_'],
  [{ rows: [] }, 'done', 'done', ''],
  [[[1]], 'done', 'done', ''],
  ['_OK_', 'done', 'done', 'done'],
  ['_REC_EXISTS_', '_REC_EXISTS_', '_REC_EXISTS_', '_REC_EXISTS_'],
  ['', 'done', '?', '?'],
  ['Too many connections', 'done', '?', '?'],
  ['  <!DOCTYPE html><html><body>Sign in</body></html>', '?', '?', '?'],
  // A script's warnings come before its answer; behind an error there is none.
  [WARNING, 'done', '?', '?'],
  [`${WARNING}\n_OK_`, 'done', 'done', 'done'],
  [
    `<br />\n<b>Warning</b>: disk full on line <b>3</b><br />\n_SQL_ERROR_`,
    '_SQL_ERROR_',
    '_SQL_ERROR_',
    '_SQL_ERROR_',
  ],
  [`${WARNING}\nPHP Fatal error:  Out of memory in /srv/edit.php on line 13`, '?', '?', '?'],
  ['<br /><b>Fatal error</b>:  Out of memory in <b>/srv/edit.php</b> on line <b>13</b><br />', '?', '?', '?'],
])('%j', (reply, ...outcomes) => expect(outcomesOf(reply)).toEqual(outcomes));

test.each([
  ['without an answer it may exist', new RequestFailed('Connection error'), MAY_EXIST],
  ['after an error of the server too', new RequestFailed('Server error', 500), MAY_EXIST],
  ['not when it was turned away', new RequestFailed('Server error', 431), 'Could not save'],
  ['nor when it was refused', new Refused('_SQL_ERROR_'), 'Could not save'],
])('a new record: %s', (_, failure, words) => {
  expect(failureInWords(failure, { refused: 'Could not save', unreachable: MAY_EXIST })).toBe(words);
});

test.each([
  ['No credit', 'No credit'],
  ['IMEI?', 'IMEI?'],
  ['_REC_EXISTS_', 'The record already exists'],
  ['_NO_RIGHT_', 'Permission denied'],
  ['ACCESS_DENIED', 'Permission denied'],
  ['NOT_AUTHENTICATED', 'Session expired, please log in again.'],
  ['LIST_FAILED_500', 'Failed'],
  ['_SQL_ERROR_ in row 3', 'Failed'],
  ['', 'Failed'],
])('the refusal "%s" is told as "%s"', (refused, told) => {
  expect(inWords(refused, 'Failed')).toBe(told);
});

test('readers take whatever comes', () => {
  expect([text(12), text(null), text({}), text(undefined, null)]).toEqual(['12', '', '', null]);
  expect([number('7.5'), number(' '), number('12 km'), number('x', undefined)]).toEqual([7.5, 0, 0, undefined]);
  expect([integer('12 km'), integer(12.9), integer(null, -1), integer('', -1)]).toEqual([12, 12, -1, -1]);
  expect([flag('1'), flag('true'), flag(1), flag('0'), flag(null), flag('false')]).toEqual([
    true,
    true,
    true,
    false,
    false,
    false,
  ]);
  expect(rows({ rows: [{ id: 1 }, null, ['a', 'b'], 'x'] }).map((row) => row.id ?? row[1])).toEqual([1, 'b']);
  expect([rows([[1]]), rows('<html>'), parseJson('{'), parseJson(null)]).toEqual([[[1]], [], undefined, undefined]);
});
