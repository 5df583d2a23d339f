import { useState } from 'react';

import { useAppAlert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { MAY_EXIST } from '@/core/server/replies';
import { useDraft, type Form } from '@/core/state/forms';
import { useWrite } from '@/core/state/write';
import { IconButton, SaveBar, Screen, UI_GLYPHS, useAskBeforeLeaving, useTones } from '@/kit';

import { deleteDriver, driverPhotoUrl, saveDriver, type Driver, type DriverPhoto } from '../../api/drivers';
import { lastChange } from '../last_change';
import { lacksOf, newDriver } from './driver_draft';
import { DriverFields } from './driver_fields';
import { PhotoField } from './photo_field';

export function DriverEditScreen({ route }: ScreenProps<'DriverEdit'>) {
  const t = useT();
  const { error } = useTones();
  const [opened] = useState(() => route.params?.driver ?? newDriver());
  const form = useDraft(opened.id, opened);
  const [photo, setPhoto] = useState<DriverPhoto>();
  const { save, remove, busy } = useStoring(opened, form, photo);

  return (
    <Screen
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
      <PhotoField uri={photo?.uri ?? driverPhotoUrl(opened.pic)} onPick={setPhoto} />
      <DriverFields form={form} />
    </Screen>
  );
}

function useStoring(opened: Driver, form: Form<Driver>, photo: DriverPhoto | undefined) {
  const t = useT();
  const { toast } = useAppAlert();
  const [isDone, setDone] = useState(false);
  useAskBeforeLeaving(!isDone && (form.changed || photo !== undefined), opened.drivername);
  const { write, busy } = useWrite();

  const leaving = (said: string, driver?: Driver) => ({
    about: opened.drivername,
    done() {
      setDone(true);
      lastChange.set({ id: opened.id, driver });
      toast(t(said), { type: 'success' });
    },
    back: true,
  });
  const save = () => {
    const driver = { ...form.values, drivername: form.values.drivername.trim() };
    write(() => saveDriver(driver, photo), {
      ...leaving(opened.id ? 'Driver updated' : 'Driver created', driver),
      unreachable: opened.id ? 'Could not save' : MAY_EXIST,
    });
  };
  const remove = () =>
    write(() => deleteDriver(opened.id), {
      ...leaving('Deleted'),
      ask: { title: t('Delete driver?'), text: opened.drivername, accept: t('Delete'), danger: true },
      refused: 'Could not delete',
      unreachable: 'Could not delete',
    });
  return { save, remove, busy };
}
