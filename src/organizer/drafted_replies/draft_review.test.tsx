/*
 * Tests the review of a drafted reply against a demo server, from the list of drafts to sending.
 * Sending takes two steps, saving the corrected draft and then sending it, and most tests break
 * the way between or around them: by a refusal, a lost answer, a colleague's change or another
 * account. They check that draft_send is called only when it should be, and that what was typed is
 * kept.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { MAY_BE_DONE } from '@/core/server/failure_texts';
import { useDemoServer } from '@/core/testing';
import { asRoute, button, press, show, type, wait } from '@/kit/testing';

import { listAiDrafts, saveAiDraft } from '../api/work_mail';
import { OrganizerAiRepliesScreen } from './organizer_ai_replies_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const count = (name: string) => server.asked(`WorkMail/${name}`).length;
/**
 * The heading of the review stands for the whole of it.
 */
const isOpen = () => screen.queryByText('Review reply') !== null;

/**
 * Leaves the review of one particular draft open, which every test starts from. A reply to its
 * first loads has to be set up before.
 */
async function open() {
  await server.signIn();
  await show(asRoute(OrganizerAiRepliesScreen));
  await wait(500);
  await press(/Facture reçue deux fois/);
}

test('a reply is sent as it was corrected; whatever fails leaves the review open', async () => {
  await open();
  type('Message', 'Only the first one is due.');
  // Read anew at each request, so setting it to false later lets the saves through without another
  // reply being set.
  let refuses = true;
  server.reply(({ params }) => refuses && params.task === 'draft_save', { success: false, msg: 'Not now' });
  // The first press is the button of the review, the second accepts the question.
  await press('Send', 'Send');
  expect(screen.getByText('Not now')).toBeTruthy();
  // The save was refused, so the sending that would follow it must not happen.
  expect(count('draft_send')).toBe(0);
  await press('OK');

  refuses = false;
  server.reply('WorkMail/draft_send', 'Broken', 500);
  await press('Send', 'Send');
  expect(screen.getByText('The server did not answer, and the email may have been sent.')).toBeTruthy();
  await press('OK');
  // An unclear outcome is not tried again by itself, as the email could then go out twice.
  expect(count('draft_send')).toBe(1);
  expect(screen.getByDisplayValue('Only the first one is due.')).toBeTruthy();

  server.reply('WorkMail/draft_send', { success: true });
  // Once sent, the draft is gone from the list, so the page must read the list again to show that
  // it is empty.
  server.reply('WorkMail/draft_list', { rows: [] });
  await press('Send', 'Send');
  // The last save carries the corrected body together with the fields nobody touched.
  expect(server.asked('WorkMail/draft_save').at(-1)?.params).toMatchObject({
    to: 'comptabilite@clinique',
    subject: 'Re: Facture reçue deux fois',
    priority: '2',
    body: 'Only the first one is due.',
  });
  expect(screen.getByText('Email sent.')).toBeTruthy();
  await press('OK');
  expect(isOpen()).toBe(false);
  expect(screen.getByText('No pending reply')).toBeTruthy();
});

test('nobody sends what a colleague has changed without having read it', async () => {
  await open();
  const { id, subject, cc, priority } = (await listAiDrafts()).find(({ subject: of }) => /deux fois/.test(of))!;
  // Saved past the screen, as a colleague on another device would, so the review still holds the
  // older text.
  await saveAiDraft(id, { to: 'boss@clinique.example', cc, subject, body: 'Pay both.', priority });
  type('Subject', 'My subject');
  await press('Send', 'Send');
  expect(screen.getByText(/^This has been changed meanwhile/)).toBeTruthy();
  expect(count('draft_send')).toBe(0);
  await press('OK');
  // The untouched message takes the colleague's text, while the subject typed here stays.
  expect(screen.getByLabelText('Message')).toHaveDisplayValue('Pay both.');
  expect(screen.getByLabelText('Subject')).toHaveDisplayValue('My subject');
  // Pressed once only, so that the question is still open and shows the colleague's recipient.
  await press('Send');
  expect(screen.getByText('Send this reply to boss@clinique.example ?')).toBeTruthy();
});

test('one’s own correction that got no answer is no colleague’s', async () => {
  await open();
  type('Message', 'Pay both.');
  // The line breaks once the draft has been read.
  const read = server.hold('WorkMail/draft_get');
  server.demo.faults.calls = { 'WorkMail/draft_save': 'losing' };
  fireEvent.press(button('Save'));
  await wait(100);
  // From here on reading the draft gets no answer either, so the app cannot find out whether the
  // save arrived and has to say that it may have.
  server.demo.faults.calls['WorkMail/draft_get'] = 'dropping';
  read();
  await wait(5000);
  expect(screen.getByText(MAY_BE_DONE)).toBeTruthy();
  await press('OK');
  server.demo.faults.calls = {};
  server.reply('WorkMail/draft_send', { success: true });
  type('Message', 'Pay one.');
  await press('Send', 'Send');
  // The draft on the server may now differ from the one first read, but by the user's own hand, so
  // sending must go through without a warning.
  expect(screen.getByText('Email sent.')).toBeTruthy();
  expect(server.asked('WorkMail/draft_save').at(-1)?.params.body).toBe('Pay one.');
});

test('nothing is sent for the account that is signed in next', async () => {
  await open();
  const answer = server.hold('WorkMail/draft_save');
  await press('Send', 'Send');
  // The account changes while the save is still on its way; its answer then comes to somebody
  // else's session.
  await act(() => server.signIn('partner'));
  answer();
  await wait(500);
  expect(count('draft_send')).toBe(0);
});

test('a draft whose text the server no longer gives is not emptied', async () => {
  // Set before the review opens, so the draft comes without its text.
  server.reply('WorkMail/draft_get', { rows: [] });
  await open();
  for (const button of ['Save', 'Send']) {
    await press(button);
    expect(screen.getByText('Recipient and body are required.')).toBeTruthy();
    await press('OK');
  }
  // Both buttons stop before the server is asked, so the empty message never overwrites the draft.
  expect(count('draft_save')).toBe(0);
});
