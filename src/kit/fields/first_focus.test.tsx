/*
 * Checks when a field with `autoFocus` takes the focus inside an `Editor`. The tests spy on
 * `TextInput.prototype.focus` and send the window's "show" event by hand.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { TextInput } from 'react-native';

import { Editor, FormField } from '..';
import { show, wait } from '../testing';

// The focus is awaited over 200 ms, which fake timers let pass without real waiting.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const editor = (
  <Editor title="New line" changed={false} saving={false} onClose={() => {}}>
    <FormField label="Name" value="" onChange={() => {}} autoFocus />
    <FormField label="Amount" value="" onChange={() => {}} />
  </Editor>
);

test('the first field of a window has the focus once the window has come, not before', async () => {
  const focus = jest.spyOn(TextInput.prototype, 'focus');
  await show(editor);
  const field = screen.getByLabelText('Name');
  // The native prop has to stay off, or the input would take the focus on mounting, before the
  // window has come.
  expect(field.props.autoFocus).toBe(false);
  fireEvent(field, 'show');
  await wait(200);
  expect(focus).toHaveBeenCalledTimes(1);
});

test('who is already typing in another field is left there', async () => {
  // Calls counted on a spy left over from the test before would fail the last check, hence the
  // clearing.
  const focus = jest.spyOn(TextInput.prototype, 'focus').mockClear();
  await show(editor);
  fireEvent(screen.getByLabelText('Amount'), 'focus');
  fireEvent(screen.getByLabelText('Name'), 'show');
  await wait(200);
  expect(focus).not.toHaveBeenCalled();
});
