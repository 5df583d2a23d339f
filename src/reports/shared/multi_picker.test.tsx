import { fireEvent, screen } from '@testing-library/react-native';
import { useState } from 'react';

import { signedIn, useDemoServer } from '@/core/testing';
import { Button } from '@/kit';
import { show } from '@/kit/testing';

import { MultiPicker } from './multi_picker';

useDemoServer();

const OPTIONS = [
  { value: 1, name: 'Taxis', sub: '23 vehicles' },
  { value: 2, name: 'Vans', sub: '17 vehicles' },
];

/** Every drawing hands the picker a list of its own, with a value that no option has. */
function Form({ onConfirm }: { onConfirm: (value: number[]) => void }) {
  const [state, setState] = useState({ visible: true, value: [1, 99] });
  const draw = (visible: boolean) => setState({ visible, value: [1, 99] });
  return (
    <>
      <Button title="Draw" onPress={() => draw(true)} />
      <MultiPicker {...state} title="Groups" options={OPTIONS} onConfirm={onConfirm} onClose={() => draw(false)} />
    </>
  );
}

const press = (role: string, name: string | RegExp) => fireEvent.press(screen.getByRole(role, { name }));

test('ticks outlast a drawing of the form and a search, and are confirmed in the order of picking', async () => {
  const confirmed = jest.fn();
  await show(<Form onConfirm={confirmed} />);
  press('checkbox', /Taxis/);
  press('checkbox', /Vans/);
  press('button', 'Draw');
  fireEvent.changeText(screen.getByLabelText('Search...'), ' 23 V');
  expect(screen.getAllByRole('checkbox')).toHaveLength(1);
  press('checkbox', /Taxis/);
  press('button', 'Confirm (3)');
  expect(confirmed.mock.calls).toEqual([[[99, 2, 1]]]);
});

test('what was not confirmed is gone at the next opening', async () => {
  await show(<Form onConfirm={jest.fn()} />);
  press('checkbox', /Taxis/);
  expect(screen.getByText('1 selected')).toBeTruthy();
  press('button', 'Back');
  press('button', 'Draw');
  expect(screen.getByText('2 selected')).toBeTruthy();
});

test.each([
  ['the main user', -1, 'None'],
  ['a sub-user, who may not see the rest,', 7, '1 selected'],
])('"Clear" of %s', async (_, subid, left) => {
  const SignedIn = signedIn({ subid });
  await show(
    <SignedIn>
      <Form onConfirm={jest.fn()} />
    </SignedIn>,
  );
  press('button', 'Clear');
  expect(screen.getByText(left)).toBeTruthy();
  if (subid > 0) press('checkbox', 'Other (1)');
  expect(screen.getByText('None')).toBeTruthy();
});
