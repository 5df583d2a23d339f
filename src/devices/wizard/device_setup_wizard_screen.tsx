/*
 * Edits one vehicle's tracker settings in steps that share a single form, and saves them together.
 * `Wizard` loads the record, keeps the name of the open step and gives each step the same `setup`;
 * nothing is sent until Save. `useSave` checks the required fields and the typed figures, opens
 * the step where one is wrong, asks before an odometer or a colleague's change is overridden, and
 * then stores. `form.was` is the record that typed values are compared with.
 */
import { useState } from 'react';
import { Keyboard, StyleSheet } from 'react-native';

import { Alert } from '@/core/dialogs/alerts';
import { useT, type Translate } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { text } from '@/core/server/read';
import { Refused } from '@/core/server/replies';
import { useChoices } from '@/core/state/choices';
import { useKeyName } from '@/core/state/current';
import { useForm, type Form } from '@/core/state/forms';
import { readAgain } from '@/core/state/record_writes';
import { agreeToUndo, useWrite, type Agree } from '@/core/state/write';
import { agreeToOdometer } from '@/fleet/shared/odometer';
import { useVehicles } from '@/fleet/shared/vehicle_provider';
import { Button, Failed, LoadedView, SaveBar, Screen, useAskBeforeLeaving } from '@/kit';

import {
  deviceSaveError,
  listTankModels,
  loadDeviceConfig,
  numberValue,
  saveDeviceConfig,
  type DeviceConfig,
} from '../api/trackers/device_config';
import { listDeviceTypes } from '../api/trackers/profiles';
import { DEV_COLORS } from '../kit';
import { typedOdometer, unreadable, withFigures } from './figures';
import { isClone, sayChoice, TOGETHER, withFuelMode } from './rules';
import { setupOf } from './setup';
import { StepBar } from './step_bar';
import { DeviceStep } from './steps/device_step';
import { EquipmentStep } from './steps/equipment_step';
import { FuelStep } from './steps/fuel_step';
import { NetworkStep } from './steps/network_step';
import { ReportingStep } from './steps/reporting_step';
import { ReviewStep } from './steps/review_step';

/**
 * The order here is that of Back and Next. Review has no `View` because `ReviewStep` takes other
 * props than the rest.
 */
const STEPS = [
  { name: 'device', label: 'Device', glyph: 'modem', View: DeviceStep },
  { name: 'network', label: 'Network', glyph: 'signal', View: NetworkStep },
  { name: 'reporting', label: 'Reporting¦how often the device sends', glyph: 'clock', View: ReportingStep },
  { name: 'equipment', label: 'Equipment', glyph: 'stack', View: EquipmentStep },
  { name: 'fuel', label: 'Fuel', glyph: 'fuelpump', View: FuelStep },
  { name: 'review', label: 'Review', glyph: 'tnvchecked', View: undefined },
] as const;

/**
 * Derived from `STEPS`, so a step added there is a valid name at once.
 */
type StepName = (typeof STEPS)[number]['name'];

type WizardProps = ScreenProps<'DeviceSetupWizard'>;

/** Takes an installer through all that the tracker of one vehicle is set to. */
export function DeviceSetupWizardScreen({ route, navigation }: WizardProps) {
  const t = useT();
  const vindex = route.params?.vindex;
  // What was typed for one vehicle is gone when another shows.
  const vehicle = useKeyName(vindex || null);
  // A `vindex` of 0 counts as none, like a missing one. The hooks stand above this branch because
  // they must run on every render.
  if (vindex) return <Wizard key={vehicle} {...route.params} navigation={navigation} />;
  return (
    <Screen title={t('Device setup')}>
      <Failed reason={t('No data')} />
    </Screen>
  );
}

type Opened = WizardProps['route']['params'] & Pick<WizardProps, 'navigation'>;

function Wizard({ vindex, tag = '', linked = false, navigation }: Opened) {
  const t = useT();
  // The fuel mode is worked out on loading and again on saving, so the steps and the stored record
  // follow the same rule.
  const form = useForm<DeviceConfig>(vindex, async () => withFuelMode(await loadDeviceConfig(vindex)), NO_RECORD);
  const types = useChoices(listDeviceTypes);
  const tanks = useChoices(listTankModels);
  const [name, open] = useState<StepName>('device');
  const { save, saving, saved, sent } = useSave(form, open);
  const setup = setupOf(form, t, sent);
  const shown = (field: string) => text(setup.record[field]);
  // Has to stay above the early return below, as a hook may not be skipped in some renders.
  useAskBeforeLeaving(form.changed, shown('tag') || tag, saving);

  // Until the record is read no step is shown, so nothing can be typed over an empty one.
  if (!form.read) {
    return (
      <Screen title={t('Device setup')} subtitle={tag}>
        <LoadedView of={{ ...form, data: undefined }} withReason />
      </Screen>
    );
  }

  // Back and Next go by this filtered list: for a clone, Equipment is followed by Review.
  const steps = STEPS.filter((step) => step.name !== 'fuel' || !isClone(setup.record));
  // Read again after a save, the vehicle may have become a clone, without the step that shows.
  const place = Math.max(
    steps.findIndex((step) => step.name === name),
    0,
  );
  // A step that is gone gives -1, raised to 0, so Device shows. The list is never empty, so there
  // is always a step at `place`.
  const { View } = steps[place]!;
  const before = steps[place - 1];
  const next = steps[place + 1];
  const diagnose = () => {
    // What isn't saved yet, the tracker's messages don't go by.
    const saved = (field: string) => text(form.was[field]) || undefined;
    // An empty serial becomes `undefined` here.
    const serial = saved('vehiculeid');
    const go = () =>
      navigation.navigate('DeviceDiagnostic', {
        vindex,
        tag: saved('tag') ?? tag,
        serial,
        model: saved('model'),
        linked,
      });
    // Only an unsaved serial raises the question; other unsaved changes don't. Without `?? ''` a
    // vehicle that has no serial would be asked each time, as '' is not `undefined`.
    if (shown('vehiculeid') === (serial ?? '')) return go();
    Alert.alert(t('Changes have not been saved'), `${t('Diagnostic')}: ${serial ?? '—'}`, [
      { text: t('Cancel'), style: 'cancel' },
      { text: t('Diagnostic'), style: 'primary', onPress: go },
    ]);
  };

  return (
    <Screen
      held={saving}
      title={t('Device setup')}
      subtitle={`${shown('tag') || tag} · ${shown('vehiculeid') || '—'}`}
      bar={<StepBar steps={steps} value={name} onChange={open} />}
      page={name}
      footer={
        <SaveBar
          title={t(saved ? 'Saved' : 'Save')}
          saving={saving}
          onPress={save}
          after={
            next ? (
              <Button title={t('Next')} variant="secondary" style={styles.side} onPress={() => open(next.name)} />
            ) : (
              <Button title={t('Diagnostic')} accent={DEV_COLORS.diagnostic} style={styles.side} onPress={diagnose} />
            )
          }
        >
          <Button
            title={t('Back')}
            variant="secondary"
            disabled={!before}
            style={styles.side}
            onPress={() => before && open(before.name)}
          />
        </SaveBar>
      }
    >
      {View ? (
        <View setup={setup} types={types} tanks={tanks} />
      ) : (
        <ReviewStep setup={setup} saved={saved} onDiagnose={diagnose} />
      )}
    </Screen>
  );
}

/**
 * Fills the form's place for a record, and lies under the stored one so that `id` and `userid` are
 * there whatever it lacks.
 */
const NO_RECORD: DeviceConfig = { id: 0, userid: 0 };

/**
 * `sent` is set once a save passes the checks, even if it then fails; `wasSaved` only when one has
 * succeeded.
 */
function useSave(form: Form<DeviceConfig>, open: (step: StepName) => void) {
  const t = useT();
  const { refresh } = useVehicles('refresh');
  const { write, busy } = useWrite();
  const [sent, setSent] = useState(false);
  const [wasSaved, setSaved] = useState(false);
  const config = form.values;
  // Trimmed for the check and the messages; the record keeps the blanks that were typed.
  const tag = text(config.tag).trim();

  const save = () => {
    const lacking = !tag
      ? 'Registration is required'
      : !text(config.vehiculeid).trim()
        ? 'Device serial is required'
        : undefined;
    // The step is opened before the alert, so the field is in view once that is closed.
    if (lacking) {
      open('device');
      return Alert.alert(t('Error'), t(lacking));
    }
    // Only figures that differ from `form.was` are checked, so an odd one that came from the
    // server doesn't block a save.
    const wrong = unreadable(config, form.was);
    if (wrong) {
      open(wrong.step);
      return Alert.alert(t('Error'), `${t(wrong.label)}: ${t(wrong.error)}`);
    }
    Keyboard.dismiss();
    setSent(true);
    // The odometer's question comes before `form.store`, so a refusal leaves nothing half saved.
    const store = async (agree: Agree) => {
      const odometer = typedOdometer(config, form.was);
      if (odometer !== undefined) {
        // The vehicle has driven on since the form was opened.
        const now = await readAgain(() => loadDeviceConfig(config.id));
        // With 111044 on the server now and 125 typed, the question is about 111044 → 125, not
        // about the reading at opening.
        await agreeToOdometer(agree, t, numberValue(now.odometer, 0), odometer);
      }
      // Figures are put in the server's form first, so " 80 " is 80 before the fuel mode is
      // applied. They are compared with `now`, and an unreadable one that isn't asked for falls
      // back to its value there.
      await form.store(
        (record, now) =>
          saveDeviceConfig(withFuelMode(withFigures({ ...NO_RECORD, ...record }, now))).catch(explain(t)),
        { together: TOGETHER, undo: agreeToUndo(agree, t, tag, sayChoice) },
      );
    };
    write(store, {
      about: tag,
      // What a colleague has changed meanwhile shows, too.
      ended: form.reload,
      // The form takes the sent values as stored before Review opens. The vehicle list is
      // refreshed without waiting for it.
      done() {
        form.saved();
        setSaved(true);
        open('review');
        void refresh();
      },
    });
  };
  // What was changed while it was being saved is still to be saved.
  return { save, saving: busy, saved: wasSaved && !form.changed, sent };
}

/** The server's marks name the field, and sometimes the other vehicle. */
const explain = (t: Translate) => (failure: unknown) => {
  // Thrown again in either case, so the save still counts as failed. Other failures than a refusal
  // keep their own type and message.
  throw failure instanceof Refused ? new Refused(deviceSaveError(failure.message, t)) : failure;
};

// Three long words side by side on a small phone.
const styles = StyleSheet.create({ side: { paddingHorizontal: 9 } });
