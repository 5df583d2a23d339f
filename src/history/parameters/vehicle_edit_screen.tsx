import { Keyboard, StyleSheet } from 'react-native';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useKeyName } from '@/core/state/current';
import { useForm } from '@/core/state/forms';
import { useReloadOnFocus } from '@/core/state/poll';
import { readAgain } from '@/core/state/record_writes';
import { useWrite, type Agree } from '@/core/state/write';
import { agreeToOdometer } from '@/fleet/shared/odometer';
import { useVehicles } from '@/fleet/shared/vehicle_provider';
import { parseTagCamera } from '@/fleet/shared/vehicle_tag';
import { Button, Empty, LoadedView, OldNotice, Screen, useAskBeforeLeaving } from '@/kit';

import { storeVehicle } from '../api/vehicle_settings';
import { HISTORY_COLORS } from '../kit';
import { useChoices } from './choices';
import { TrackerLink } from './parts';
import { Assignment, Fuel, Identification, TrackerSettings } from './sections';
import {
  buildStorePayload,
  EMPTY_FORM,
  loadForm,
  newOdometer,
  odometerOf,
  readForm,
  unreadable,
  type VehicleForm,
} from './vehicle_form';

type Navigation = ScreenProps<'VehicleEdit'>['navigation'];

/** One vehicle's parameters. */
export function VehicleEditScreen({ route, navigation }: ScreenProps<'VehicleEdit'>) {
  const vindex = route.params?.vindex;
  const t = useT();
  // What was typed for one vehicle is gone when another shows.
  const vehicle = useKeyName(vindex || null);
  if (vindex) return <Editor key={vehicle} vindex={vindex} navigation={navigation} />;
  return (
    <Screen title={t('Vehicle parameters')} onBack={() => navigation.goBack()}>
      <Empty
        glyph="vehicle_setting"
        accent={HISTORY_COLORS.settings}
        title={t('Pick a vehicle in the list to edit it.')}
      />
    </Screen>
  );
}

function Editor({ vindex, navigation }: { vindex: number; navigation: Navigation }) {
  const t = useT();
  const form = useForm<VehicleForm>(
    vindex,
    () => loadForm(vindex),
    EMPTY_FORM,
    () => readForm(vindex),
  );
  const choices = useChoices();
  const { saving, save } = useSave(vindex, form);
  const back = () => navigation.goBack();
  const reload = () => {
    form.reload();
    choices.reload();
  };
  useAskBeforeLeaving(form.changed, parseTagCamera(form.values.tag).label, saving);
  // The tracker's setup changes some of the same fields: saved as they were read before, they would undo that.
  useReloadOnFocus({ reading: form.loading, reloadQuietly: form.reload });

  if (!form.read) {
    return (
      <Screen title={t('Vehicle parameters')} onBack={back}>
        <LoadedView of={{ ...form, data: undefined, reload }} failure={t('Could not load')} />
      </Screen>
    );
  }
  const { tag, model } = form.values;
  const unread = choices.failed ?? form.failed;
  return (
    <Screen
      held={saving}
      title={tag || t('Vehicle parameters')}
      subtitle={model}
      onBack={back}
      actions={<Button title={t('Save')} size="sm" loading={saving} onPress={save} style={styles.save} />}
    >
      {unread && <OldNotice failed={unread} onRetry={reload} />}
      <Identification form={form} choices={choices} />
      <Assignment form={form} choices={choices} />
      <TrackerSettings form={form} />
      <Fuel form={form} />
      <TrackerLink onPress={() => navigation.navigate('DeviceSetupWizard', { vindex, tag })} />
    </Screen>
  );
}

function useSave(vindex: number, form: ReturnType<typeof useForm<VehicleForm>>) {
  const t = useT();
  const { refresh } = useVehicles('refresh');
  const { write, busy } = useWrite();
  const tag = form.values.tag.trim();

  const save = () => {
    const wrong = unreadable(form.values);
    if (!tag) return Alert.alert(t('Error'), t('Registration is required'));
    if (wrong) return Alert.alert(t('Error'), `${t(wrong.label)}: ${t(wrong.error)}`);
    Keyboard.dismiss();
    const store = async (agree: Agree) => {
      const typed = newOdometer(form.was, form.toSave);
      // Before the vehicle is read for the save: the answer may take its time.
      if (typed) await agreeToOdometer(agree, t, odometerOf(await readAgain(() => readForm(vindex))), typed);
      await form.store((toSave, now) => storeVehicle(buildStorePayload(vindex, now, toSave)));
    };
    write(store, {
      about: parseTagCamera(form.was.tag || tag).label,
      reasons: { EXISTS: 'This name already exists' },
      ended: form.reload,
      done() {
        form.saved();
        void refresh();
      },
      tell: { title: t('Saved'), text: tag },
      back: true,
    });
  };
  return { saving: busy, save };
}

const styles = StyleSheet.create({ save: { marginRight: 8 } });
