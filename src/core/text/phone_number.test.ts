import { readPhoneNumber } from './phone_number';

test.each([
  ['+237 677 41 20 58', '+237677412058'],
  ['\u202a+237\u00a0677412058\u202c', '+237677412058'],
  ['1234567', '1234567'],
  ['123456', undefined],
  ['677-412-058', undefined],
  ['237+677412058', undefined],
  ['', undefined],
])('the number %j is sent as %j', (typed, sent) => expect(readPhoneNumber(typed)).toBe(sent));
