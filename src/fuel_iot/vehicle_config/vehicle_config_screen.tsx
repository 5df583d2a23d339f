import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Alert } from '@/core/dialogs/alerts';
import { useT, type TextKey } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { Refused } from '@/core/server/replies';
import { useForm, type Form } from '@/core/state/forms';
import { useLoad } from '@/core/state/load';
import { changeRecord } from '@/core/state/record_writes';
import { useWrite } from '@/core/state/write';
import { Empty, LoadedView, Pill, SaveBar, Screen, useAskBeforeLeaving } from '@/kit';

import {
  getVehicleCapability,
  getVehicleFuelConfig,
  saveVehicleFuelConfig,
  type VehicleFuelConfig,
} from '../api/vehicle_config';
import { IOT_COLORS, IOT_GLYPHS } from '../kit';
import { ChoiceBar } from '../shared/choice_bar';
import { IotScopeBar } from '../shared/scope_bar';
import { useScopeKey } from '../shared/scope_key';
import { loadSelectableVehicles, useVehicleChoice, VehicleButton } from '../shared/vehicle_choice';
import { configOf, lackOf, lostAlerts, NEW_CONFIG, readFields, type ConfigFields } from './config_fields';
import { ConfigForm, useProfiles } from './config_form';
import { TrackerBlock } from './tracker_block';

export function IotVehicleConfigScreen({ route }: ScreenProps<'IotVehicleConfig'>) {
  const t = useT();
  const title = t('Vehicle config');
  const vehicle = useVehicleChoice(loadSelectableVehicles, route.params);
  const { vindex, name } = vehicle;
  // Each choice reads anew, so that what was typed and left is gone when the same vehicle is chosen again.
  const [visit, setVisit] = useState(0);
  const key = useScopeKey(vindex ? [vindex, visit] : null);
  const form = useForm(key, () => readFields(vindex ?? 0), NEW_CONFIG);
  const abilities = useLoad(key, () => getVehicleCapability(vindex ?? 0));
  const profiles = useProfiles();
  const [isSaving, setSaving] = useState(false);
  const leaveForm = useAskBeforeLeaving(form.changed, name, isSaving);

  const isNew = form.read && !Object.keys(form.was).length;
  const choose = (next: number) =>
    leaveForm(() => {
      setVisit((last) => last + 1);
      vehicle.choose(next);
    });

  const reload = () => {
    form.reload();
    abilities.reload();
    // Without these the vehicle and its profiles show by their numbers.
    for (const { retry } of [vehicle, ...Object.values(profiles)]) retry();
  };

  return (
    <Screen
      held={isSaving}
      title={title}
      subtitle={name || t('Pick a vehicle')}
      align="start"
      actions={
        isNew && (
          <View style={styles.mark}>
            <Pill title={t('Not configured')} color={IOT_COLORS.warning} />
          </View>
        )
      }
      onRefresh={vindex ? reload : undefined}
      refreshing={form.loading && form.read}
      bar={
        <>
          <IotScopeBar before={leaveForm} />
          <ChoiceBar>
            <VehicleButton of={{ ...vehicle, choose }} none={t('Pick a vehicle')} />
          </ChoiceBar>
        </>
      }
      page={String(key)}
      // A save replaces the whole configuration, so there is none before the vehicle's own was read.
      footer={
        vindex && form.read ? (
          <SaveConfig key={`save ${String(key)}`} form={form} vindex={vindex} name={name} onBusy={setSaving} />
        ) : undefined
      }
    >
      {vindex === 0 ? (
        <Empty
          glyph={IOT_GLYPHS.vehicle}
          title={t('Pick a vehicle')}
          subtitle={t('Its fuel configuration will open here.')}
        />
      ) : (
        <LoadedView of={{ ...form, reload, data: form.read ? (vindex ?? null) : undefined }} withReason>
          {(shown) => (
            <>
              <TrackerBlock vindex={shown} name={name} abilities={abilities} />
              <ConfigForm form={form} profiles={profiles} />
            </>
          )}
        </LoadedView>
      )}
    </Screen>
  );
}

type StoredConfig = VehicleFuelConfig & { isThere: boolean };

interface SaveConfigProps {
  form: Form<ConfigFields>;
  vindex: number;
  name: string;
  onBusy: (isBusy: boolean) => void;
}

/** One for each vehicle: an outcome that finds another one chosen says whose it is. */
function SaveConfig({ form, vindex, name, onBusy }: SaveConfigProps) {
  const t = useT();
  const title = t('Vehicle config');
  const { write, busy } = useWrite();
  useEffect(() => {
    onBusy(busy);
    return () => onBusy(false);
  }, [busy, onBusy]);

  const sent = useRef(new Map<string, unknown[]>());

  const inLines = (lack: TextKey[]) => lack.map((text) => t(text)).join('\n');
  const save = () => {
    const opened = { ...NEW_CONFIG, ...form.was };
    const lack = lackOf(form.values, opened);
    if (lack) return Alert.alert(title, inLines(lack));
    const was = configOf(opened);
    const change = {
      of: vindex,
      was: { ...was, isThere: Object.keys(form.was).length > 0 },
      edited: { ...configOf(form.values), isThere: true },
      // Without a configuration the vehicle is there all the same, and its first one holds all that the form shows.
      async read() {
        const found = await getVehicleFuelConfig(vindex);
        return { ...(found ?? was), isThere: found !== null };
      },
      async send({ isThere: _, ...config }: StoredConfig, now: Partial<StoredConfig>) {
        const lost = lostAlerts(config, now);
        if (!lost) return saveVehicleFuelConfig(vindex, config);
        form.reload();
        throw new Refused(inLines(lost));
      },
      sent: sent.current,
      lists: ['alert_emails', 'alert_phones'] as const,
    };
    write(() => changeRecord<StoredConfig>(change), {
      about: name,
      title,
      refused: 'Failed',
      done: () => {
        form.saved();
        form.reload();
      },
      tell: { title, text: t('Saved.') },
    });
  };
  return <SaveBar saving={busy} onPress={save} />;
}

const styles = StyleSheet.create({ mark: { marginRight: 10 } });
