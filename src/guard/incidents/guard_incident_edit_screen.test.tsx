import { fireEvent, screen } from '@testing-library/react-native';

import type { ScreenProps } from '@/core/navigation/navigation';
import { useDemoServer } from '@/core/testing';
import { button, fakeNavigation, press, show, type, wait } from '@/kit/testing';
import { keptFiles } from '@/platform/kept_files/index.fake';
import { photoLibrary } from '@/platform/photo_picker/index.fake';
import { position } from '@/platform/position/index.fake';

import { resetGuard, startGuard } from '../engine/engine';
import { getGuardState, storedDrafts, storedOutbox, storedState } from '../engine/state';
import { GuardIncidentEditScreen } from './guard_incident_edit_screen';

const server = useDemoServer();
const GUARD = '300:0';
const here = { latitude: 4.0435, longitude: 9.6932, accuracy: 8, timestamp: 0 };

beforeEach(async () => {
  jest.useFakeTimers();
  keptFiles.reset();
  position.here = here;
  await server.signIn('guard');
  const starting = startGuard(GUARD);
  await wait(1000);
  await starting;
});
afterEach(async () => {
  resetGuard();
  await wait(1000);
  await Promise.all([
    storedState(GUARD).change(() => ({})),
    storedDrafts(GUARD).change(() => null),
    storedOutbox(GUARD).change(() => []),
  ]);
  jest.useRealTimers();
});

async function open(id?: string) {
  const place = fakeNavigation();
  const props = { navigation: place.navigation, route: { params: { id } } };
  await show(
    <place.Provider>
      <GuardIncidentEditScreen {...(props as never as ScreenProps<'GuardIncidentEdit'>)} />
    </place.Provider>,
  );
  return place.navigation;
}

const drafts = () => getGuardState().drafts;
const photo = (name: string) => ({ uri: `file:///cache/${name}`, name, type: 'image/jpeg' });

test('a new report is kept from the first letter on, and one that nobody touched is not', async () => {
  const first = await open();
  await press('Delete');
  expect(first.goBack).toHaveBeenCalled();
  expect(drafts()).toEqual([]);
  screen.unmount();

  await open();
  type('Title', 'P');
  expect(drafts()).toMatchObject([{ title: 'P', state: 'DRAFT', severity: 'MEDIUM' }]);
  screen.unmount();

  const again = await open(drafts()[0]!.client_uuid);
  expect(screen.getByDisplayValue('P')).toBeTruthy();
  await press('Delete', 'Delete');
  expect(again.goBack).toHaveBeenCalledTimes(1);
  expect(drafts()).toEqual([]);
});

test('photos come all or none, show before their place is known, and leave no file behind', async () => {
  const files = ['a.jpg', 'b.jpg', 'c.jpg'].map(photo);
  photoLibrary.media = files;
  keptFiles.broken.add(files[2]!.uri);
  await open();
  await press('Gallery');
  expect(screen.getByText('Photo could not be added')).toBeTruthy();
  expect(keptFiles.kept.size).toBe(0);
  expect(drafts()).toEqual([]);

  keptFiles.reset();
  position.here = undefined;
  await press('Gallery');
  expect(screen.getByText('Photos (3/6)')).toBeTruthy();
  expect(button('Camera').props.accessibilityState).toMatchObject({ busy: true });
  // Whoever leaves meanwhile loses nothing.
  screen.unmount();
  position.here = here;
  await wait(4000);

  await open(drafts()[0]!.client_uuid);
  await wait(500);
  fireEvent.press(button('Remove: Photo 2'));
  await press('Remove: Photo 2');
  expect([...keptFiles.kept.values()]).toEqual([files[0]!.uri, files[2]!.uri]);
  photoLibrary.media = ['d.jpg', 'e.jpg', 'f.jpg', 'g.jpg', 'h.jpg'].map(photo);
  await press('Camera');
  expect(drafts()[0]!.attachments).toHaveLength(6);
  expect(drafts()[0]!.attachments.at(-1)).toMatchObject({ lat: here.latitude, lng: here.longitude });
  expect(keptFiles.kept.size).toBe(6);
  expect(screen.queryByRole('button', { name: 'Camera' })).toBeNull();
});

test('a photo that was taken while the phone had ended the application is in its report after the start', async () => {
  Object.assign(photoLibrary, { media: [photo('a.jpg')], endsApplication: true });
  await open();
  await press('Camera');
  screen.unmount();
  expect(drafts()).toEqual([]);

  photoLibrary.endsApplication = false;
  for (let starts = 0; starts < 2; starts++) {
    resetGuard();
    const starting = startGuard(GUARD);
    await wait(1000);
    await starting;
    expect(drafts()).toMatchObject([{ state: 'DRAFT', attachments: [{ kind: 'PHOTO' }] }]);
  }
});

test('a report can be sent once it says what happened, and is not written on while it is on its way', async () => {
  const { goBack } = await open();
  type('Title', ' ab ');
  fireEvent.press(screen.getByRole('radio', { name: 'Severity low' }));
  fireEvent.press(screen.getByRole('radio', { name: 'Vol' }));
  expect(drafts()).toMatchObject([{ category: 'THEFT', severity: 'HIGH' }]);
  await press('Send');
  expect(drafts()).toMatchObject([{ state: 'DRAFT' }]);
  type('Title', ' abc ');
  expect(screen.queryByText('Choose a category and write a title to send.')).toBeNull();

  position.here = undefined;
  await press('Send');
  expect(screen.getByLabelText('Title').props.editable).toBe(false);
  fireEvent.press(screen.getByRole('radio', { name: 'Incendie' }));
  await wait(5000);
  expect(goBack).toHaveBeenCalledTimes(1);
  expect(screen.getByText('Saved')).toBeTruthy();
  expect(drafts()).toMatchObject([{ title: 'abc', category: 'THEFT', state: 'SENT' }]);
  expect(server.asked(({ params }) => params.task === 'incidents.create')).toHaveLength(1);
});
