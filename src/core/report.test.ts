import { report } from './report';
import { Refused } from './server/replies';
import { NothingSent, RequestFailed } from './server/wire';

const written = jest.spyOn(console, 'error').mockImplementation();
beforeEach(() => written.mockClear());

test('what the user is told of leaves no trace', () => {
  const givenUp = Object.assign(new Error('The user aborted a request.'), { name: 'AbortError' });
  for (const news of [new Refused('No credit'), new RequestFailed('Server error', 500), new NothingSent(), givenUp])
    report('test', news);
  expect(written).not.toHaveBeenCalled();
});

test('a mistake is written with its place and its stack, and without what it was about', () => {
  const mistake = new TypeError("Failed to parse URL from 'https://x.example/Helper?acc_token=secret'");
  mistake.stack = 'at read (http://localhost/index.bundle?platform=web&token=secret:12:34)';
  report('reading', mistake);
  report('reading', { token: 'secret' });
  const [[first], [second]] = written.mock.calls as [[string], [string]];
  expect(first).toContain("[reading] TypeError: Failed to parse URL from 'https://x.example/Helper'");
  expect(first).toContain('at read (http://localhost/index.bundle:12:34)');
  expect(first + second).not.toContain('secret');
});
