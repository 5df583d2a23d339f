/*
 * Tests the mailboxes screen against a demo server, above all where a typed password goes and
 * where it must not. The tests work through labels and buttons, then look at the last save that
 * reached the server or at what the screen says. For an existing mailbox they use the one whose
 * name begins with "Atelier".
 */
import { screen } from '@testing-library/react-native';

import { MAY_BE_DONE } from '@/core/server/failure_texts';
import { useDemoServer } from '@/core/testing';
import { press, show, type, wait } from '@/kit/testing';

import { listMailboxes, saveMailbox } from '../api/work_mail';
import { OrganizerMailboxesScreen } from './organizer_mailboxes_screen';

const server = useDemoServer();
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * The latest save, whoever made it: one that a test sends itself through saveMailbox counts as
 * well.
 */
const saved = () => server.asked('WorkMail/mailbox_save').at(-1)!;

async function open() {
  await server.signIn();
  await show(<OrganizerMailboxesScreen />);
  await wait(500);
}

test('a password is sent once, in the body, and is not kept for the next save', async () => {
  await open();
  await press(/^Atelier/);
  type('Password', 'open sesame');
  await press('Save');
  expect(saved().params).toMatchObject({ password: 'open sesame', folder: 'INBOX/Parc', def_project: '2' });
  // The blank is encoded in the body. The path is checked separately, because paths easily end up
  // in logs.
  expect(saved().body).toContain('open%20sesame');
  expect(saved().path).not.toContain('sesame');
  await press(/^Atelier/);
  expect(screen.queryByDisplayValue('open sesame')).toBeNull();
  await press('Save');
  expect(saved().params).toMatchObject({ password: '' });
});

test('a new password goes to no other host than the one for which it was typed, unless the user says so', async () => {
  await open();
  await press(/^Atelier/);
  const box = (await listMailboxes()).find(({ name }) => name.startsWith('Atelier'))!;
  // Somebody else moves the mailbox to another host while the editor is open. No password is
  // given, so this save carries an empty one.
  await saveMailbox(box.id, { ...box, imap_host: 'imap.other.example' });
  type('Password', 'open sesame');
  await press('Save');
  expect(screen.getByText('This has been changed meanwhile')).toBeTruthy();
  // The last save is still the one made above: pressing Save has sent no password to the changed
  // host.
  expect(saved().params.password).toBe('');
  await press('Save');
  // The second press is the consent, and the password goes out together with the host for which it
  // was typed.
  expect(saved().params).toMatchObject({ imap_host: box.imap_host, password: 'open sesame' });
});

test('a lost answer leaves it open whether a new password was stored', async () => {
  await open();
  server.demo.faults.mode = 'losing';
  await press(/^Atelier/);
  type('Password', 'open sesame');
  await press('Save');
  await wait(3000);
  // The mailboxes can be listed again, but no list shows a password, so success must not be
  // claimed.
  expect(screen.getByText(MAY_BE_DONE)).toBeTruthy();
});

test('what a new mailbox leaves open is as usual', async () => {
  await open();
  await press('Add');
  type('Name', ' Sales ');
  // Two blanks are no host.
  type('IMAP host', '  ');
  await press('Save');
  expect(screen.getByText('IMAP host is required.')).toBeTruthy();
  await press('OK');
  type('IMAP host', 'imap.fleet.example ');
  type('IMAP port', '');
  type('Folder', '');
  await press('Save');
  // Port and folder were emptied, yet 993 and INBOX are sent, and the blanks around name and host
  // are gone. Numbers and switches arrive as text, true as "1".
  expect(saved().params).toMatchObject({
    id: '0',
    name: 'Sales',
    imap_host: 'imap.fleet.example',
    imap_port: '993',
    imap_ssl: '1',
    folder: 'INBOX',
    active: '1',
    def_project: '0',
    def_assignee: '0',
    def_priority: '1',
  });
});

test('how many tasks came of the mail is told, and a refusal is not taken for success', async () => {
  await open();
  // A refusal that gives no reason must still be shown as a failure.
  server.reply('WorkMail/ingest_now', { success: false });
  await press('Read mail now');
  expect(screen.getByText('Failed')).toBeTruthy();
  await press('OK');
  // The count comes as text and has to appear in the message all the same.
  server.reply('WorkMail/ingest_now', { success: true, created: '4' });
  await press('Read mail now');
  expect(screen.getByText('4 tasks created')).toBeTruthy();
});
