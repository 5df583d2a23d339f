import { fireEvent, screen } from '@testing-library/react-native';

import { signedIn, useDemoServer } from '@/core/testing';
import { press, show, type, wait } from '@/kit/testing';

import { AirtimeScriptsScreen } from './airtime_scripts_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

async function open(user = 'partner') {
  const { accid, subid } = await server.signIn(user);
  const SignedIn = signedIn({ accid: Number(accid), subid: Number(subid) });
  await show(
    <SignedIn>
      <AirtimeScriptsScreen />
    </SignedIn>,
  );
  await wait(500);
}

test('a partner’s sub-user reads the scripts, and can change none', async () => {
  await open('comptable');
  expect(screen.getByText('Baobab semaine')).toBeTruthy();
  expect(screen.queryAllByRole('button', { name: /^(Add$|Actions|Baobab)/ })).toHaveLength(0);
});

test('a new script is sent with the amounts that were meant, once, and with 0 for what no field shows', async () => {
  await open();
  await press('Add');
  type('Script name', '  ');
  await press('Save');
  expect(screen.getByText('Name is required.')).toBeTruthy();
  await press('OK');
  type('Script name', ' Lagune soir ');
  type('Amount', '12,5');
  type('Adjustment amount', '30.000');
  type('Data volume (Mo)', '');
  server.demo.faults.calls['ScriptsEdit/new'] = 'dropping';
  await press('Save');
  await wait(5000);
  expect(screen.getByText(/it may have been saved/)).toBeTruthy();
  delete server.demo.faults.calls['ScriptsEdit/new'];
  await press('OK', 'Save');
  expect(server.asked('ScriptsEdit/new').map(({ params }) => params)).toMatchObject([
    {
      id: '0',
      script_name: 'Lagune soir',
      amount: '12.5',
      adjust: '30000',
      volume: '0',
      periodic: '3',
      do_stream: '0',
      network: '0',
      minimum_main_visible_days: '0',
    },
  ]);
  expect(screen.getByText('Lagune soir')).toBeTruthy();
});

test('numbers that the form would refuse are kept while others are changed', async () => {
  const script = { id: 9, script_name: 'Old', amount: '1000.00', adjust: -5, volume: '1.5' };
  server.reply('ScriptsEdit/list', { rows: [script] });
  await open();
  await press(/^Old/);
  type('Amount', '1 200');
  await press('Save');
  expect(server.asked('ScriptsEdit/update')).toMatchObject([
    { params: { amount: '1200', adjust: '-5', volume: '1.5' } },
  ]);
});

test('a script that vehicles use stays, and is never its own boost', async () => {
  await open();
  await press('Actions: Lagune vidéo', 'Delete: Lagune vidéo', 'Delete');
  expect(screen.getByText('This script is still assigned to vehicles.')).toBeTruthy();
  await press('OK', /^Lagune vidéo/, /^Boost script/);
  const boosts = screen.getAllByRole('radio').map(({ props }) => props.accessibilityLabel);
  expect(boosts).not.toContain('Lagune vidéo');
  fireEvent.press(screen.getByRole('radio', { name: 'Fleuve SMS' }));
  await press('Save');
  expect(server.asked('ScriptsEdit/update')).toMatchObject([{ params: { booster_script_id: '3', send_mode: '2' } }]);
});
