import { capabilityLine, hintOf, lackingParams, paramText, parseCaps, type Capability } from './capabilities';

test('the newest answer about this tracker counts, not one about another whose number begins alike', () => {
  const lines = ['UCMCAP 12 old', 'UCMCAP 123 other', 'UCMCAP 12 new', '12|ok'];
  expect(capabilityLine(lines, 12)).toBe('new');
  expect(capabilityLine(lines, 123)).toBe('other');
  expect(capabilityLine(lines, 1)).toBeUndefined();
});

test('a tracker without commands is told from an answer that cannot be read', () => {
  expect(parseCaps('null')).toEqual({ commands: [] });
  expect(parseCaps('{"driver":"TX","commands":{}}')).toEqual({ driver: 'TX', commands: [] });
  expect(parseCaps('{"driver":')).toBeUndefined();
  expect(parseCaps('{"commands":[null]}')).toBeUndefined();
});

test('whatever the server sends in place of yes makes a command dangerous; a restart always is', () => {
  const marked = [true, 'yes', 1, 0, '', undefined].map((dangerous) => ({ cmd: 'X', dangerous, params: {} }));
  const answer = { commands: [...marked, { cmd: 'REBOOT', dangerous: false }] };
  const { commands = [] } = parseCaps(JSON.stringify(answer)) ?? {};
  expect(commands.map(({ dangerous }) => dangerous)).toEqual([true, true, true, false, false, false, true]);
  expect(commands[0]?.params).toEqual([]);
});

const command = parseCaps(
  JSON.stringify({
    commands: [
      {
        cmd: 'SET',
        params: [
          { name: 'n', type: 'int', required: true, def: 0, min: 1, enum: [1, 2] },
          { name: 'state', type: 'text', required: true },
          { name: 'note', type: 'text', required: '0' },
        ],
      },
    ],
  }),
)?.commands[0] as Capability;

test('what was typed goes before what the server proposes, an emptied field too', () => {
  expect(lackingParams(command, {})).toEqual(['state']);
  expect(lackingParams(command, { 'SET.n': ' ', 'SET.state': '1' })).toEqual(['n']);
  expect(paramText(command, { 'SET.state': ' 1 ', 'SET.note': ' ' })).toBe('n=0;state=1');
  expect(paramText({ ...command, params: [] }, {})).toBe('');
  expect(command.params.map(hintOf)).toEqual(['[1..]  1 | 2', 'text', 'text']);
});
