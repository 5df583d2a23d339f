import { fireEvent, screen } from '@testing-library/react-native';

import { MAY_EXIST } from '@/core/server/failure_texts';
import { useDemoServer } from '@/core/testing';
import { asRoute, button, press, show, type, wait } from '@/kit/testing';

import { listFeedback } from '../api/activities';
import { EVERYBODY } from '../api/employees';
import { EMPTY_FILTERS } from '../api/filters';
import { OrganizerFlowScreen } from './organizer_flow_screen';

const mockDrawn = jest.fn();
jest.mock('@/kit/conversation/bubble', () => {
  const actual = jest.requireActual('@/kit/conversation/bubble');
  return { ...actual, Bubble: (props: object) => (mockDrawn(), (<actual.Bubble {...props} />)) };
});

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const WRITE = 'Add an observation…';

async function open() {
  await server.signIn();
  const asked = { employeeId: EVERYBODY, onlyNew: false, query: '', filters: EMPTY_FILTERS, start: 0, limit: 1 };
  const [activity] = (await listFeedback(asked)).rows;
  await show(asRoute(OrganizerFlowScreen, { feedbackId: activity?.id }));
  await wait(500);
}

const listed = (content: string, change: object = {}) => ({
  id: 7,
  content,
  employee: null,
  editable: '1',
  readed: 0,
  elapsdays: '3',
  ...change,
});
const replyWith = (...flow: object[]) =>
  server.reply('ActivitiesFeedback/flowlist', { rows: [{ client: 'Sotra', category: '2', editable: 0, flow }] });

test('an observation shows as soon as the server has it; refused, it stays in the composer', async () => {
  await open();
  type(WRITE, ' Called back.\nNobody there. ');
  await press('Send');
  expect(screen.getByText('Called back.\nNobody there.')).toBeTruthy();
  expect(screen.getByLabelText(WRITE)).toHaveDisplayValue('');

  server.reply('ActivitiesFeedback/newflow', { success: false, msg: 'The activity is closed.' });
  type(WRITE, 'Once more');
  await press('Send');
  expect(screen.getByText('The activity is closed.')).toBeTruthy();
  expect(screen.getByLabelText(WRITE)).toHaveDisplayValue('Once more');
});

test('a touch beside the question neither edits nor deletes', async () => {
  replyWith(listed('Ready'));
  await open();
  fireEvent(screen.getByText('Ready'), 'longPress');
  await wait(500);
  expect(screen.getByText('Edit or delete this observation?')).toBeTruthy();
  fireEvent.press(screen.getByTestId('backdrop', { includeHiddenElements: true }));
  await wait(500);
  expect(screen.queryByRole('button', { name: 'Delete' })).toBeNull();
  expect(screen.queryByText('Edit observation')).toBeNull();
});

test('an observation is edited as plain text, and keeps its attachment', async () => {
  replyWith(listed('<p>R&eacute;par&eacute;</p>'));
  server.reply('ActivitiesFeedback/getflow', {
    rows: [{ id: 7, content: '<p>R&eacute;par&eacute;</p>', attachment: 'a.pdf' }],
  });
  await open();
  await press(/^Actions/, 'Edit', 'Save');
  expect(server.asked('ActivitiesFeedback/updateflow')).toEqual([]);

  await press(/^Actions/, 'Edit');
  type('Edit observation', 'Réparé hier');
  server.reply('ActivitiesFeedback/updateflow', { success: false });
  await press('Save');
  expect(screen.getByText('Could not update')).toBeTruthy();
  await press('OK');
  expect(screen.getByDisplayValue('Réparé hier')).toBeTruthy();
  server.reply('ActivitiesFeedback/updateflow', { success: true });
  await press('Save');
  expect(server.asked('ActivitiesFeedback/updateflow').at(-1)?.params).toMatchObject({ id: '7', attachment: 'a.pdf' });
  expect(screen.queryByText('Edit observation')).toBeNull();
});

test("a deletion is asked twice, and colleagues' observations offer none", async () => {
  replyWith(listed('Theirs', { id: 6, editable: '0' }), listed('Mine'));
  await open();
  expect(screen.getAllByRole('button', { name: /^Actions/ })).toHaveLength(1);
  await press(/^Actions: Mine/, 'Delete');
  expect(screen.getByText('This cannot be undone.')).toBeTruthy();
  server.reply('ActivitiesFeedback/deleteflow', { success: true });
  replyWith(listed('Theirs', { id: 6, editable: '0' }));
  await press('Delete');
  expect(screen.queryByText('Mine')).toBeNull();
});

test('what was being written does not hold the user back from an activity that he has deleted', async () => {
  await open();
  type(WRITE, 'Not finished');
  await press('Delete', 'Delete');
  await wait(500);
  expect(server.asked('ActivitiesFeedback/deletefeed')).toHaveLength(1);
  expect(screen.queryByText('Leave without saving?')).toBeNull();
  expect(screen.queryByLabelText(WRITE)).toBeNull();
});

test('what is typed on while an observation is sent stays without it', async () => {
  await open();
  type(WRITE, 'Called back.');
  fireEvent.press(button('Send'));
  type(WRITE, 'Called back. Nobody there.');
  await wait(500);
  expect(screen.getByText('Called back.')).toBeTruthy();
  expect(screen.getByLabelText(WRITE)).toHaveDisplayValue('Nobody there.');
});

test('an observation whose answer is lost leaves the composer once it stands in the thread', async () => {
  await open();
  server.hold(({ params }) => params.task === 'newflow');
  type('Add an observation…', 'On my way');
  await press('Send');
  await wait(31_000);
  expect(screen.getByText(MAY_EXIST)).toBeTruthy();
  await press('OK');
  expect(screen.getByText('On my way')).toBeTruthy();
  expect(screen.getByLabelText('Add an observation…')).toHaveDisplayValue('');
});

test('a key in the composer draws no bubble again', async () => {
  replyWith(...Array.from({ length: 500 }, (_, index) => listed(`Text ${index}`, { id: index + 1 })));
  await open();
  expect(mockDrawn).toHaveBeenCalled();
  mockDrawn.mockClear();
  type(WRITE, 'a');
  await wait(500);
  expect(button('Send')).toBeEnabled();
  expect(mockDrawn).not.toHaveBeenCalled();
});
