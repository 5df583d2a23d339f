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
  report('reading', new SyntaxError('Unexpected token \'s\', ..."tel":secret"... is not valid JSON'));
  report('reading', new Error("https://x.example/Helper?auth_u=me&auth_p=it's)secret&k=1 does not open"));
  const [first = '', ...others] = written.mock.calls.map(([line]) => String(line));
  expect(first).toContain("TypeError: Failed to parse URL from 'https://x.example/Helper' [reading]");
  expect(first).toContain('at read (http://localhost/index.bundle:12:34)');
  expect(first + others.join()).not.toContain('secret');
});
