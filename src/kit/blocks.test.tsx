/*
 * Works the kit's pickers, chips, switches, number fields, headers and date fields as a user
 * would, and checks what they draw and what they hand to their callbacks. Each test mounts its
 * blocks through `show`, which stores the language first and lets pending work settle before
 * anything is queried. Blocks get either fixed values, so that a callback alone changes nothing on
 * the screen, or a small `Form` that keeps the text in state and passes it back.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState, type ReactNode } from 'react';

import { I18nProvider } from '@/core/i18n';
import { ThemeProvider } from '@/core/theme/theme';
import { dateTimePicker } from '@/platform/date_time_picker';
import { storage } from '@/platform/storage';

import {
  ChipRow,
  DateField,
  FormSwitch,
  InfoRow,
  NumberField,
  PeriodBar,
  PickerSheet,
  ScreenHeader,
  SelectField,
} from '.';

jest.mock('@/core/server/server_menu', () => ({ switchServerLanguage: jest.fn(async () => {}) }));

const picker = dateTimePicker as typeof import('@/platform/date_time_picker/index.fake').dateTimePicker;

async function show(blocks: ReactNode) {
  // Stored before the render, so that the provider can find it as it mounts: the queries below
  // look for English texts.
  await storage.set('torvane_lang', 'en');
  render(
    <I18nProvider>
      <ThemeProvider>{blocks}</ThemeProvider>
    </I18nProvider>,
  );
  // Lets promises and updates that mounting has begun settle before a test reads the screen.
  await act(async () => {});
}

test('the picker finds labels by part, marks only the strictly equal value, and selects before it closes', async () => {
  const calls: string[] = [];
  await show(
    <PickerSheet<string | number>
      visible
      searchable
      title="Country"
      value={1}
      options={[
        { value: '1', name: 'Fabcon' },
        { value: 2, name: 'Gabon' },
      ]}
      onSelect={(value) => calls.push(`select ${value}`)}
      onClose={() => calls.push('close')}
    />,
  );
  // The number 1 and the option '1' differ in type, so no radio may be checked.
  expect(screen.queryByRole('radio', { checked: true })).toBeNull();
  // Outer blanks and case don't count: ' ABC ' is found inside Fabcon, but not in Gabon.
  fireEvent.changeText(screen.getByPlaceholderText('Search...'), ' ABC ');
  expect(screen.queryByText('Gabon')).toBeNull();
  fireEvent.press(screen.getByText('Fabcon'));
  expect(calls).toEqual(['select 1', 'close']);
  // `visible` is fixed and `onClose` only records, so the sheet is still there to be searched.
  fireEvent.changeText(screen.getByPlaceholderText('Search...'), 'nowhere');
  expect(screen.getByText('No records')).toBeTruthy();
});

test('a list that was searched is whole when it is opened again', async () => {
  const options = ['Douala', 'Garoua'].map((name) => ({ value: name, name }));
  await show(<SelectField label="Town" options={options} onChange={() => {}} searchable />);
  const open = () => fireEvent.press(screen.getByRole('button', { name: /^Town/ }));
  open();
  fireEvent.changeText(screen.getByPlaceholderText('Search...'), 'gar');
  fireEvent.press(screen.getByText('Garoua'));
  open();
  // 'gar' had filtered Douala out; its return shows that the search did not outlive the choice.
  expect(screen.getByText('Douala')).toBeTruthy();
});

test('a chosen chip can be pressed again, a switch answers with its new state', async () => {
  const changed = jest.fn();
  await show(
    <>
      <ChipRow options={[{ value: 'a', label: 'All' }]} value="a" onChange={changed} scroll={false} />
      <FormSwitch name="Sound" value onChange={changed} />
    </>,
  );
  fireEvent.press(screen.getByRole('radio', { name: 'All', checked: true }));
  fireEvent.press(screen.getByRole('switch', { name: 'Sound', checked: true }));
  // One mock serves both: the chip reports 'a' although that is its value already, the switch the
  // opposite of its true.
  expect(changed.mock.calls).toEqual([['a'], [false]]);
});

test('a number field keeps what is typed and refuses it only when it is left', async () => {
  function Form() {
    const [text, setText] = useState('');
    return <NumberField label="Tank" value={text} onChange={setText} min={0} max={500} />;
  }
  await show(<Form />);
  const field = screen.getByLabelText('Tank');
  fireEvent.changeText(field, '7,5 L');
  expect(screen.queryByText(/Enter a number/)).toBeNull();
  fireEvent(field, 'blur');
  expect(screen.getByText('Enter a number (0 – 500)')).toBeTruthy();
  expect(screen.getByDisplayValue('7,5 L')).toBeTruthy();
});

test('a left number field shows the number that it was understood as, and changes nothing in the form', async () => {
  const changed = jest.fn();
  function Form() {
    const [text, setText] = useState('12.345');
    const change = (typed: string) => {
      changed(typed);
      setText(typed);
    };
    return <NumberField label="Price" value={text} onChange={change} thousands />;
  }
  await show(<Form />);
  const field = screen.getByLabelText('Price');
  // Nothing was typed yet, so the form's own '12.345' stays as it is. The typed '12.500' is read
  // with a point between thousands and shown as 12500, while the form still holds '12.500'.
  fireEvent(field, 'blur');
  expect(screen.getByDisplayValue('12.345')).toBeTruthy();
  fireEvent.changeText(field, '12.500');
  fireEvent(field, 'blur');
  expect(screen.getByDisplayValue('12500')).toBeTruthy();
  expect(changed.mock.calls).toEqual([['12.500']]);
});

test('on a French phone a number stands with a comma; who types it back has changed nothing', async () => {
  const changed = jest.fn();
  function Form() {
    const [text, setText] = useState('1234.6');
    const entry = { value: text, onChange: (typed: string) => (changed(typed), setText(typed)) };
    // Left, it is saved and read again.
    return <NumberField label="Price" {...entry} onBlur={() => setText(text.replace(',', '.'))} />;
  }
  await show(<Form />);
  const field = screen.getByLabelText('Price');
  // Each pair is the shown text before and after one change. Typing '1234,6' equals what the
  // form's '1234.6' looks like, so the callback gets '1234.6' back, not the comma text.
  const shown = ['1234,65', '1234,6', '1234.6'].map((typed) => {
    const before = field.props.value;
    fireEvent.changeText(field, typed);
    return [before, field.props.value];
  });
  expect(shown).toEqual([
    ['1234,6', '1234,65'],
    ['1234,65', '1234,6'],
    ['1234,6', '1234.6'],
  ]);
  expect(changed.mock.calls).toEqual([['1234,65'], ['1234.6'], ['1234.6']]);
  fireEvent(field, 'blur');
  expect(field.props.value).toBe('1234,6');

  // The first '7,5' is handed over as typed, and leaving the field makes the form hold '7.5'.
  // After '7,51', typing '7,5' again therefore returns to the saved value, and '7.5' is reported.
  for (const typed of ['7,5', '7,51', '7,5']) {
    fireEvent.changeText(field, typed);
    if (typed === '7,5') fireEvent(field, 'blur');
  }
  expect(changed.mock.calls.slice(-3)).toEqual([['7,5'], ['7,51'], ['7.5']]);
});

test('0 is shown, a missing value is not, and an empty one is a dash', async () => {
  await show(
    <>
      <ScreenHeader title="Alerts" count={0} />
      <InfoRow label="Speed" value={5} />
      <InfoRow label="Driver" value="" />
      <InfoRow label="Group" />
    </>,
  );
  expect(screen.getByText('0')).toBeTruthy();
  // The single dash belongs to Driver, whose value is empty; Group, which has none, adds no second
  // one.
  expect(screen.getAllByText('—')).toHaveLength(1);
});

test('leaving the date picker changes nothing, and a period never ends before it starts', async () => {
  const day = jest.fn();
  const period = jest.fn();
  const from = new Date(2026, 4, 10, 0, 0);
  await show(
    <>
      <DateField label="Date" value={from} onChange={day} />
      <PeriodBar
        period={{ firstDay: '2026-05-10', lastDay: '2026-05-12', from: '18:00', to: '06:00' }}
        onChange={period}
      />
    </>,
  );
  fireEvent.press(screen.getByRole('button', { name: /^Date: / }));
  await act(async () => picker.dismiss());
  expect(day).not.toHaveBeenCalled();
  fireEvent.press(screen.getByRole('button', { name: /^Start date: / }));
  // Months count from 0, so 4 is May. The 20th lies after the last day, the 12th, which moves
  // along; 18:00 to 06:00 on one day would run backwards, so the end becomes 23:59.
  await act(async () => picker.choose(new Date(2026, 4, 20, 0, 0)));
  expect(period).toHaveBeenLastCalledWith({
    firstDay: '2026-05-20',
    lastDay: '2026-05-20',
    from: '18:00',
    to: '23:59',
  });
  // The mock never changes the `period` prop, so this starts again from 10 to 12 May. The first
  // day is pulled back to the 1st and its time to 00:00; the picked 23:59 is ignored and 06:00
  // stays.
  fireEvent.press(screen.getByRole('button', { name: /^End date: / }));
  await act(async () => picker.choose(new Date(2026, 4, 1, 23, 59)));
  expect(period).toHaveBeenLastCalledWith({
    firstDay: '2026-05-01',
    lastDay: '2026-05-01',
    from: '00:00',
    to: '06:00',
  });
});
