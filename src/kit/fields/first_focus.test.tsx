import { fireEvent, screen } from '@testing-library/react-native';
import { TextInput } from 'react-native';

import { Editor, FormField } from '..';
import { show, wait } from '../testing';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('the first field of a window has the focus once the window has come, not before', async () => {
  const focus = jest.spyOn(TextInput.prototype, 'focus');
  await show(
    <Editor title="New line" changed={false} saving={false} onClose={() => {}}>
      <FormField label="Name" value="" onChange={() => {}} autoFocus />
    </Editor>,
  );
  const field = screen.getByLabelText('Name');
  expect(field.props.autoFocus).toBe(false);
  fireEvent(field, 'show');
  await wait(200);
  expect(focus).toHaveBeenCalledTimes(1);
});
