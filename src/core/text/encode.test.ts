import { encodeText } from './encode';

test('half an emoji does not keep the rest of a text from being sent', () => {
  expect(encodeText('Stolen \ud83d & gone \u{1f600}')).toBe('Stolen%20%EF%BF%BD%20%26%20gone%20%F0%9F%98%80');
});
