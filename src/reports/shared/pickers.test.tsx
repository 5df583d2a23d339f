import { fireEvent, screen } from '@testing-library/react-native';
import { useState, type ReactNode } from 'react';
import { Button } from 'react-native';

import { signedIn, useDemoServer } from '@/core/testing';
import { settle, show } from '@/kit/testing';

import { FleetTreePicker } from './fleet_tree_picker';
import { ReportMultiSelect } from './report_multi_select';

const server = useDemoServer();
const changed = jest.fn();
beforeEach(() => changed.mockReset());

function showTo(subid: number, shown: ReactNode) {
  const SignedIn = signedIn({ subid });
  return show(<SignedIn>{shown}</SignedIn>);
}

async function press(name: string | RegExp, role = 'button') {
  fireEvent.press(screen.getByRole(role, { name }));
  await settle();
}

describe('the tree of the fleet', () => {
  const leaf = (oid: number | string, text: string) => ({ oid, text, leaf: 1 });
  const TREE = {
    children: [
      { oid: 1, text: 'Trucks', children: [leaf('1', 'Truck north'), leaf('2', 'Tipper'), leaf(3, 'Tanker')] },
      {
        oid: 2,
        text: 'North depot',
        children: [leaf(4, 'Van'), { oid: 9, text: 'Spare', children: [leaf(5, 'Bus')] }],
      },
    ],
  };

  function Owner({ first }: { first: number[] }) {
    const [selected, setSelected] = useState(first);
    const [visible, setVisible] = useState(true);
    const change = (next: number[]) => (setSelected(next), changed(next));
    const picker = { visible, selected, onChange: change, onClose: () => setVisible(false) };
    return (
      <>
        <Button title="OPEN" onPress={() => setVisible(true)} />
        <FleetTreePicker kind="vehicles" selectAllByDefault {...picker} />
      </>
    );
  }

  test('a group fills up, then empties; under a search it covers what shows, and strangers stay', async () => {
    server.reply('GetVehiclesTree', TREE);
    await showTo(-1, <Owner first={[77, 2]} />);
    expect(screen.queryByText('Bus')).toBeNull();
    expect(screen.getByRole('checkbox', { name: /Trucks/ })).toBePartiallyChecked();
    await press(/Trucks/, 'checkbox');
    await press(/Trucks/, 'checkbox');
    fireEvent.changeText(screen.getByPlaceholderText('Search...'), ' NORTH');
    expect(screen.getByText('Bus')).toBeTruthy();
    await press(/Trucks/, 'checkbox');
    await press(/North depot/, 'checkbox');
    await press('All');
    expect(changed.mock.calls.flat()).toEqual([[77, 2, 1, 3], [77], [77, 1], [77, 1, 4, 5], [1, 2, 3, 4, 5]]);
  });

  test('a sub-user takes out what he does not see by its own box alone', async () => {
    server.reply('GetVehiclesTree', TREE);
    await showTo(7, <Owner first={[77, 2]} />);
    await press('None');
    await press('All');
    await press('None');
    await press(/Not in your fleet/, 'checkbox');
    expect(changed.mock.calls.flat()).toEqual([[77], [77, 1, 2, 3, 4, 5], [77], []]);
  });

  test('who is selected and not in the tree can be taken off, but not by a tree without anybody', async () => {
    server.reply('GetVehiclesTree', {});
    await showTo(-1, <Owner first={[77, 2]} />);
    expect(screen.queryByText('Not in your fleet')).toBeNull();
    await press('Confirm');
    server.reply('GetVehiclesTree', TREE);
    await press('OPEN');
    expect(screen.getByText('2 / 6 selected')).toBeTruthy();
    await press('#77', 'checkbox');
    expect(changed.mock.calls).toEqual([[[2]]]);
    expect(screen.getByText('1 / 6 selected')).toBeTruthy();
  });

  test('each opening reads the tree, and selects all of it only where nothing was selected', async () => {
    server.reply('GetVehiclesTree', TREE);
    await showTo(-1, <Owner first={[]} />);
    await press('Tipper', 'checkbox');
    await press('Confirm');
    await press('OPEN');
    expect(server.asked('GetVehiclesTree')).toHaveLength(2);
    expect(changed.mock.calls.flat()).toEqual([
      [1, 2, 3, 4, 5],
      [1, 3, 4, 5],
    ]);
  });

  test('a tree that could not be read says so, and "All" does not empty the selection', async () => {
    server.reply('GetVehiclesTree', 'Bad gateway', 502);
    await showTo(-1, <Owner first={[2]} />);
    expect(screen.getByText('Could not load')).toBeTruthy();
    await press('All');
    expect(changed).not.toHaveBeenCalled();
  });
});

describe('several of a list', () => {
  const RULES = {
    rows: [
      { id: 1, name: 'Night' },
      { id: 2, name: 'Port' },
      { id: 30, name: 'Depot' },
    ],
  };

  function Owner() {
    const [visible, setVisible] = useState(true);
    const sheet = { visible, onChange: changed, onClose: () => setVisible(false) };
    return (
      <>
        <Button title="OPEN" onPress={() => setVisible(true)} />
        <ReportMultiSelect source="securityRules" title="Rules" value=" 2,,99 " {...sheet} />
      </>
    );
  }

  test('nothing is applied before the list has come, and a failed read is made again at the next opening', async () => {
    server.reply('GetSecurityRules', 'Bad gateway', 502);
    await showTo(-1, <Owner />);
    expect(screen.getByText('Could not load')).toBeTruthy();
    await press(/Apply/);
    await press('Close');
    server.reply('GetSecurityRules', RULES);
    const release = server.hold('GetSecurityRules');
    await press('OPEN');
    await press(/Apply/);
    expect(changed).not.toHaveBeenCalled();
    release();
    await settle();
    await press(/Apply/);
    expect(changed.mock.calls).toEqual([['2']]);
  });

  test('a sub-user takes out what he does not see by its own box alone', async () => {
    server.reply('GetSecurityRules', RULES);
    await showTo(7, <Owner />);
    await press('Clear');
    await press('Apply (1)');
    await press('OPEN');
    await press('Other (1)', 'checkbox');
    await press('Apply (1)');
    expect(changed.mock.calls).toEqual([['99'], ['2']]);
  });

  test('ticks count only when they are applied, "Select all" takes what was found, and the list is read once', async () => {
    server.reply('GetSecurityRules', RULES);
    await showTo(-1, <Owner />);
    await press('Night', 'checkbox');
    await press('Close');
    await press('OPEN');
    fireEvent.changeText(screen.getByPlaceholderText('Search…'), '30');
    await press('Select all', 'checkbox');
    await press(/Apply/);
    expect(changed.mock.calls).toEqual([['2,30']]);
    expect(server.asked('GetSecurityRules')).toHaveLength(1);
  });
});
