import { flag, integer, number, parseJson, rows, text } from './read';
import { failureInWords, inWords, MAY_EXIST } from './failure_texts';
import { accepted, refusal, Refused, unconfirmed } from './replies';
import { RequestFailed } from './wire';

test.each([
  // reply, refusal, unconfirmed
  [{ success: true, msg: 'Saved' }, undefined, undefined],
  [{ success: 'true' }, undefined, undefined],
  [{ success: false, msg: 'No credit' }, 'No credit', 'No credit'],
  [{ success: false, errors: { msg: 'captcha' } }, 'captcha', 'captcha'],
  [{ success: 'false' }, '', ''],
  [{ msg: '_SQL_ERROR_' }, '_SQL_ERROR_', '_SQL_ERROR_'],
  [{ rows: [] }, undefined, ''],
  [[[1]], undefined, ''],
  ['_OK_', undefined, undefined],
  ['_REC_EXISTS_', '_REC_EXISTS_', '_REC_EXISTS_'],
  ['ONLINE|relay|/a.flv|/a.m3u8', undefined, 'ONLINE|relay|/a.flv|/a.m3u8'],
  ['  <!DOCTYPE html><html><body>Sign in</body></html>', '', ''],
  [null, undefined, ''],
])('%j', (reply, refused, notConfirmed) => {
  expect(refusal(reply)).toBe(refused);
  expect(unconfirmed(reply)).toBe(notConfirmed);
  if (refused === undefined) expect(accepted(reply)).toBe(reply);
  else expect(() => accepted(reply)).toThrow(refused);
});

test('a refusal behind a warning is one', () => {
  expect(() => accepted('Warning: disk full _SQL_ERROR_')).toThrow('_SQL_ERROR_');
  expect(accepted('Notice _OK_')).toBe('Notice _OK_');
});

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
