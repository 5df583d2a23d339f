/*
 * Edits one driver, new or already stored, in a draft that also carries a freshly picked photo.
 * The screen only lays out the form and its buttons, while useStoring turns the draft into writes:
 * save updates when the opened driver has an id and creates otherwise, and remove deletes. A write
 * that succeeds ends in left, which settles the form, publishes the change to lastChange and shows
 * a toast.
 */
import { useState } from 'react';

import { useAppAlert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { MAY_EXIST } from '@/core/server/failure_texts';
import { useDraft, type Form } from '@/core/state/forms';
import { recordMaker, removeRecord } from '@/core/state/record_writes';
import { useWrite } from '@/core/state/write';
import { IconButton, SaveBar, Screen, UI_GLYPHS, useAskBeforeLeaving, useTones } from '@/kit';

import {
  deleteDriver,
  driverPhotoUrl,
  findDriver,
  listAllDrivers,
  saveDriver,
  type Driver,
  type DriverForm,
} from '../../api/drivers';
import { lastChange } from '../last_change';
import { lacksOf, newDriver, type DriverDraft } from './driver_draft';
import { DriverFields } from './driver_fields';
import { PhotoField } from './photo_field';

export function DriverEditScreen({ route }: ScreenProps<'DriverEdit'>) {
  const t = useT();
  const { error } = useTones();
  // Fixed at the first render, so the draft, the titles and the choice between update and create
  // keep to one driver for as long as the screen lives.
  const [opened] = useState(() => route.params?.driver ?? newDriver());
  const form = useDraft<DriverDraft>(opened.id, opened, () => findDriver(opened));
  const { save, remove, busy } = useStoring(opened, form);
  const { photo } = form.values;

  return (
    <Screen
      held={busy}
      title={t(opened.id ? 'Edit driver' : 'New driver')}
      actions={
        opened.id > 0 && (
          <IconButton glyph={UI_GLYPHS.del} label="Delete" color={error} disabled={busy} onPress={remove} />
        )
      }
      footer={
        <SaveBar
          title={t(opened.id ? 'Save changes' : 'Create driver')}
          lacking={lacksOf(form.values)}
          saving={busy}
          onPress={save}
        />
      }
    >
      <PhotoField uri={photo?.uri ?? driverPhotoUrl(opened.pic)} onPick={(picked) => form.set('photo', picked)} />
      <DriverFields form={form} />
    </Screen>
  );
}

function useStoring(opened: Driver, form: Form<DriverDraft, DriverDraft>) {
  const t = useT();
  const { toast } = useAppAlert();
  const { write, busy } = useWrite();
  const [isGone, setGone] = useState(false);
  const name = opened.drivername || form.values.drivername.trim();
  useAskBeforeLeaving(!isGone && form.changed, name, busy);
  // A new driver has a badge that nobody else has.
  const [make] = useState(() => recordMaker(listAllDrivers, []));

  const leaving = { about: name, back: true };
  const left = (said: string, driver?: Driver) => {
    // An update brings a driver and a creation has no opened id; both settle the form. What
    // remains is a deletion, where typed changes may still be pending, so isGone silences the
    // question on leaving.
    if (driver || !opened.id) form.saved();
    else setGone(true);
    lastChange.set({ id: opened.id, driver });
    toast(t(said), { type: 'success' });
  };
  const send = ({ photo, ...driver }: DriverForm & Pick<DriverDraft, 'photo'>) =>
    saveDriver({ ...driver, drivername: driver.drivername.trim() }, photo);
  const update = async () => {
    let stored: Driver = opened;
    // form.store hands over the record to send, which can hold newer values than the screen does.
    // It is kept without its photo, so that the list gets what was sent.
    await form.store(({ photo, ...driver }) => {
      stored = driver;
      return send({ ...driver, photo });
    });
    return stored;
  };
  const create = () => {
    // The server names the photo anew.
    const { pic: _, ...driver } = form.values;
    // The maker is held in state and outlives a failed try, so pressing again after a lost answer
    // still ends with one driver.
    return make(driver, send, send);
  };
  const save = () =>
    opened.id
      ? write(update, { ...leaving, done: (driver) => left('Driver updated', driver) })
      : write(create, { ...leaving, unreachable: MAY_EXIST, done: () => left('Driver created') });
  const remove = () =>
    write(
      () =>
        removeRecord(
          () => deleteDriver(opened.id),
          () => findDriver(opened),
        ),
      {
        ...leaving,
        ask: { title: t('Delete driver?'), text: opened.drivername, accept: t('Delete'), danger: true },
        refused: 'Could not delete',
        done: () => left('Deleted'),
      },
    );
  return { save, remove, busy };
}
