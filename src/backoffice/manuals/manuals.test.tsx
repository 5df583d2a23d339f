/*
 * Runs the manuals' screens against a demo server, from the press of a button to the parameters
 * that reach the server. Most tests sign in through open, which mounts the three screens in one
 * navigator so that presses can lead from the list to an entry. Answers set with server.reply have
 * to be in place before the press that asks for them. The last few tests call the API and the HTML
 * helpers directly.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { screen } from '@testing-library/react-native';
import type { ComponentType } from 'react';

import { useDemoServer } from '@/core/testing';
import { asRoute, press, show, type, wait } from '@/kit/testing';

import { getGuide, getGuideOutline, htmlPreview, listAllGuides } from '../api/guides';
import { GuideContentScreen } from './content/guide_content_screen';
import { wrapGuideHtml } from './content/guide_page';
import { GuidesListScreen } from './list/guides_list_screen';
import { GuideOutlineScreen } from './outline/guide_outline_screen';

const server = useDemoServer();
// The timers are swapped around each test, so none of them leaves fake ones behind for the next.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const Stack = createNativeStackNavigator();
/**
 * The keys are the route names the screens navigate to, so they must match those in the route
 * table.
 */
const SCREENS = { GuidesList: GuidesListScreen, GuideOutline: GuideOutlineScreen, GuideContent: GuideContentScreen };

/**
 * Signing in comes first, because the screens ask for the user's rights as they render.
 */
async function open(user: string) {
  await server.signIn(user);
  await show(
    <NavigationContainer>
      <Stack.Navigator screenOptions={{ headerShown: false }}>
        {Object.entries(SCREENS).map(([name, component]) => (
          <Stack.Screen key={name} name={name} component={component as ComponentType} />
        ))}
      </Stack.Navigator>
    </NavigationContainer>,
  );
  await wait(500);
}

/**
 * The parameters of the latest save, or undefined if none was sent, which is how the tests prove
 * that nothing went out.
 */
const saved = () => server.asked('GuideContent/save').at(-1)?.params;

test('a renamed entry keeps its text and its place; without the text nothing is sent', async () => {
  await open('admin');
  await press(/^Installer’s handbook/);
  const rename = ['Actions: Wiring', 'Rename: Wiring'];
  // The entry is gone when its text is looked up for the renaming, so there is nothing to send
  // along with the new title.
  server.reply('GuideContent/get', { rows: [] });
  await press(...rename);
  type('Title', ' Wires ');
  await press('Save');
  expect(screen.getByText('It may have been deleted.')).toBeTruthy();
  expect(saved()).toBeUndefined();

  server.reply('GuideContent/get', { rows: [{ id: '5', content: '<p>Red</p>' }] });
  // The form has kept ' Wires ' after the failure, so a second Save is enough, and the title goes
  // out trimmed.
  await press('OK', 'Save');
  expect(saved()).toMatchObject({ title: 'Wires', content: '<p>Red</p>', titleid: '0', level: 'title' });
  // The answer above names no chapter, so the place has to come from the entry in the outline.
  expect(Number(saved()?.chapterid)).toBeGreaterThan(0);
});

test('a refused text stays in the editor; a saved one is shown and keeps the entry’s place', async () => {
  await open('admin');
  await press(/^Installer’s handbook/, /^Relay for the engine cut/, 'Edit');
  type('Content', '<p>New</p>');
  server.reply('GuideContent/save', 'Warning: _SQL_ERROR_');
  await press('Save', 'OK');
  // The refusal must not cost the writer the text: the field still holds it.
  expect(screen.getByLabelText('Content').props.value).toBe('<p>New</p>');
  // It had been stored all the same: one's own text is nobody else's.
  server.reply('GuideContent/get', { rows: [{ title: 'Relay for the engine cut', content: '<p>New</p>' }] });
  server.reply('GuideContent/save', '');
  await press('Save');
  expect(screen.queryByLabelText('Content')).toBeNull();
  // Looks at the page handed to the web view, which shows that the body is passed on unescaped.
  expect(screen.getByLabelText('Relay for the engine cut').props.html).toContain('<body><p>New</p></body>');
  expect(saved()).toMatchObject({ level: 'subtitle', title: 'Relay for the engine cut' });
  // A subtitle needs both its holders, so neither may be sent as 0.
  expect([saved()?.chapterid, saved()?.titleid]).not.toContain('0');
});

test('what somebody else wrote into an entry meanwhile is replaced only knowingly, and its new title stays', async () => {
  await open('admin');
  await press(/^Installer’s handbook/, /^Relay for the engine cut/, 'Edit');
  type('Content', '<p>Mine</p>');
  // Both the title and the text differ from what the editor was opened with.
  const theirs = { rows: [{ id: 1, title: 'Relay', content: '<p>Theirs</p>' }] };
  server.reply('GuideContent/get', theirs);
  await press('Save');
  expect(screen.getByText(/^This text has been changed meanwhile/)).toBeTruthy();
  // The first Save ends in the warning and sends nothing. The second one, after OK, counts as
  // consent.
  expect(saved()).toBeUndefined();
  server.reply('GuideContent/get', theirs);
  await press('OK', 'Save');
  // The two versions are joined by field: the text is the writer's, the title the colleague's.
  expect(saved()).toMatchObject({ title: 'Relay', content: '<p>Mine</p>' });
});

test('readers get what is published, and nothing that changes it', async () => {
  await open('partner');
  expect(screen.queryByText('Draft')).toBeNull();
  // Matches a button called exactly 'Add' or one whose name begins with 'Actions', which is how
  // the swipe actions are labelled.
  expect(screen.queryByRole('button', { name: /^(Add$|Actions)/ })).toBeNull();
  await press(/^Installer’s handbook/);
  expect(screen.queryByRole('button', { name: /^(Add$|Actions)/ })).toBeNull();
  await press(/^Wiring/);
  expect(screen.getByLabelText('Wiring').props).toMatchObject({ lifeless: true });
  expect(screen.queryByRole('button', { name: 'Edit' })).toBeNull();
});

test('an entry whose place is unknown can’t be written', async () => {
  await server.signIn('admin');
  server.reply('GuideContent/get', { rows: [{ id: 3, title: 'Wiring', content: ' ' }] });
  // The route leaves out chapterid and the answer has none either, so it stays 0. For a title that
  // means no pencil, even for an admin.
  await show(asRoute(GuideContentScreen, { level: 'title', id: 3, guideid: 2 }));
  await wait(500);
  expect(screen.getByText('No content yet')).toBeTruthy();
  expect(screen.queryByRole('button', { name: 'Edit' })).toBeNull();
});

test('a manual is saved whole, with what a colleague has changed meanwhile', async () => {
  // The list shows the older state. The single record read later has another title and is
  // published.
  const listed = { id: '3', title: 'Billing', icon: 'icon-x', actived: '0', access: 0 };
  server.reply('GuideEdit/list', { rows: [listed] });
  server.reply('GuideEdit/get', { rows: [{ ...listed, title: 'Invoicing', actived: '1' }] });
  await open('admin');
  await press('Actions: Billing', 'Edit: Billing');
  type('Title', ' ');
  await press('Save');
  expect(screen.getByText('Title is required.')).toBeTruthy();
  await press('OK');
  type('Title', 'Bills');
  await press('Save');
  // The typed title wins over 'Invoicing', while actived comes from the colleague as '1'. The list
  // has one element, so the attempt with the blank title has sent nothing.
  expect(server.asked('GuideEdit/update')).toMatchObject([
    { params: { id: '3', title: 'Bills', descript: '', icon: 'icon-x', actived: '1', access: '0' } },
  ]);
});

test('a manual can be read by itself, a draft too', async () => {
  await server.signIn('admin');
  const draft = (await listAllGuides()).find(({ actived }) => !actived)!;
  expect(await getGuide(draft.id)).toEqual(draft);
  // An unknown id gives null and doesn't throw.
  expect(await getGuide(9_999_999)).toBeNull();
});

test('entries follow each other as they are read, each under what holds it', async () => {
  // The holders named here are wrong on purpose. The expected 'subtitle 1 4 1' shows that the
  // place is taken from the nesting and not from these fields.
  const subtitles = [{ id: '1', chapterid: 9, titleid: 'x' }];
  server.reply('GuideContent/outline', {
    rows: [
      {
        id: '4',
        titles: [
          { id: '1', subtitles },
          { id: '2', subtitles: null },
        ],
      },
      { id: 5 },
    ],
  });
  const entries = await getGuideOutline(1);
  // A null or absent list of children counts as empty. A title and a subtitle both have id 1 here,
  // so an id is unique only together with its level.
  expect(entries.map((one) => [one.level, one.id, one.chapterid, one.titleid].join(' '))).toEqual([
    'chapter 4 0 0',
    'title 1 4 0',
    'subtitle 1 4 1',
    'title 2 4 0',
    'chapter 5 0 0',
  ]);
});

test('the page and the preview of a text', () => {
  // In this pattern [^] matches line breaks too, which a plain dot would not.
  expect(wrapGuideHtml('', true)).toMatch(/background: #111827[^]*<body><\/body>\s*<\/html>$/);
  // Tags and line breaks between words end up as one space, while the escaped < survives as a
  // character.
  expect(htmlPreview('<h1>A&nbsp;&lt;</h1>\n<p>b<br>c</p>')).toBe('A < b c');
  // The limit is 140 characters: the 141st is cut off and an ellipsis takes its place.
  expect(htmlPreview('x'.repeat(141))).toBe(`${'x'.repeat(140)}…`);
});
