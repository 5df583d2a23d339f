import { usePreventRemove } from '@react-navigation/native';
import { Keyboard, StyleSheet } from 'react-native';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useKeyName, whileCurrent } from '@/core/state/current';
import { useForm } from '@/core/state/forms';
import { useRunning } from '@/core/state/running';
import { useVehicles } from '@/fleet/shared/vehicle_provider';
import { Button, Empty, Failed, Loading, Screen } from '@/kit';

import { storeVehicle } from '../api/vehicle_settings';
import { useDialogs } from '../commands/dialogs';
import { HISTORY_COLORS } from '../kit';
import { OldNotice } from '../shared/old_notice';
import { refusedChange } from '../shared/refused_change';
import { useChoices } from './choices';
import { TrackerLink } from './parts';
import { Assignment, Fuel, Identification, TrackerSettings } from './sections';
import { buildStorePayload, EMPTY_FORM, loadForm, unreadable, type VehicleForm } from './vehicle_form';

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
  const form = useForm<VehicleForm>(vindex, () => loadForm(vindex), EMPTY_FORM);
  const choices = useChoices();
  const { saving, save } = useSave(vindex, form, navigation);
  const back = () => navigation.goBack();
  const reload = () => {
    form.reload();
    choices.reload();
  };
  usePreventRemove(form.changed, ({ data }) =>
    Alert.alert(t('Leave without saving?'), form.values.tag, [
      { text: t('Cancel'), style: 'cancel' },
      { text: t('Leave'), style: 'destructive', onPress: () => navigation.dispatch(data.action) },
    ]),
  );

  if (!form.read) {
    return (
      <Screen title={t('Vehicle parameters')} onBack={back}>
        {form.loading ? <Loading /> : <Failed text={t('Could not load')} onRetry={reload} />}
      </Screen>
    );
  }
  const { tag, model } = form.values;
  return (
    <Screen
      title={tag || t('Vehicle parameters')}
      subtitle={model}
      onBack={back}
      actions={<Button title={t('Save')} size="sm" loading={saving} onPress={save} style={styles.save} />}
    >
      {(choices.failed || form.failed) && <OldNotice onRetry={reload} />}
      <Identification form={form} choices={choices} />
      <Assignment form={form} choices={choices} />
      <TrackerSettings form={form} />
      <Fuel form={form} />
      <TrackerLink onPress={() => navigation.navigate('DeviceSetupWizard', { vindex, tag })} />
    </Screen>
  );
}

function useSave(vindex: number, form: ReturnType<typeof useForm<VehicleForm>>, navigation: Navigation) {
  const t = useT();
  const { refresh } = useVehicles('refresh');
  const { running, run } = useRunning<'save'>();
  const tag = form.values.tag.trim();
  const dialogs = useDialogs(form.was.tag || tag);

  const save = async () => {
    const wrong = unreadable(form.values);
    if (!tag) return Alert.alert(t('Error'), t('Registration is required'));
    if (wrong) return Alert.alert(t('Error'), `${t(wrong.label)}: ${t(wrong.error)}`);
    Keyboard.dismiss();
    const current = whileCurrent();
    const refused = await refusedChange(storeVehicle(buildStorePayload(vindex, form.was, form.toSave)));
    if (!current()) return;
    if (refused !== undefined) return dialogs.tell(t('Error'), t(refused));
    form.saved();
    form.reload();
    void refresh();
    Alert.alert(t('Saved'), tag, [
      {
        text: 'OK',
        onPress: () => {
          if (navigation.isFocused()) navigation.goBack();
        },
      },
    ]);
  };
  return { saving: running.length > 0, save: () => void run('save', save) };
}

const styles = StyleSheet.create({ save: { marginRight: 8 } });
