/*
 * Lets the user pick a vehicle, lists the accessory models that its tracker can carry, and opens
 * `SimulatedForm` for the one that is pressed. The vehicle's `vindex` ties it together: it is in
 * the load's key and request, and it decides whether an opened form still belongs to the vehicle
 * on screen. Once an accessory is made, its key is passed on to `IotObject`.
 */
import { splitList } from '@/core/server/form_calls';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useLoad } from '@/core/state/load';
import { Empty, ListPage, Pill, Text, useTones } from '@/kit';
import { Notice } from '@/kit/states/notice';

import { listCompatible, type CompatibleAccessories, type CompatibleModel } from '../../api/accessories';
import { IOT_ACCENT, IOT_COLORS, IOT_GLYPHS, transportColor } from '../../kit';
import { ChoiceBar } from '../../shared/choice_bar';
import { IotScopeBar } from '../../shared/scope_bar';
import { useScopeKey } from '../../shared/scope_key';
import { loadSelectableVehicles, useVehicleChoice, VehicleButton } from '../../shared/vehicle_choice';
import { CompatibleCard } from './compatible_card';
import { SimulatedForm } from './simulated_form';

const NONE: readonly CompatibleModel[] = [];

/** What the chosen vehicle's tracker can carry. Real accessories report themselves; simulated ones are made here. */
export function IotAccessoryInstallScreen({ navigation }: ScreenProps<'IotAccessoryInstall'>) {
  const t = useT();
  const vehicle = useVehicleChoice(loadSelectableVehicles);
  // Folds "not known" into 0 for the request and the form. Where the two differ, `vehicle.vindex`
  // itself is asked, as for `models` below.
  const vindex = vehicle.vindex ?? 0;
  // `vindex || null` keeps 0 out of the key, so that "no vehicle" does not look like a vehicle
  // numbered 0.
  const loaded = useLoad(useScopeKey(vindex || null), () => listCompatible(vindex));
  // Holds the vehicle along with the model. If the form was opened for 101 and the choice moves to
  // 102, the two no longer match and the form goes, so nothing typed for one vehicle can be sent
  // for another.
  const [opened, open] = useState<{ model: string; vindex: number }>();
  const compatible = loaded.data;
  // An exact 0 gives an empty list at once, which leads to "Pick a vehicle". While `vindex` is
  // undefined the rows stay those of the load, undefined until it has data, so an unsettled choice
  // is not passed off as an empty result.
  const models = vehicle.vindex === 0 ? NONE : compatible?.rows;

  // The load gives an object with rows, driver and transports, while the list works on rows; hence
  // `data` is replaced by `models`. The figures read the whole object: a dash before it arrives,
  // but a real 0 when nothing is compatible.
  return (
    <ListPage
      title={t('Accessory installation')}
      subtitle={vehicle.name}
      bar={
        <>
          <IotScopeBar />
          <ChoiceBar>
            <VehicleButton of={vehicle} none={t('Pick a vehicle')} />
          </ChoiceBar>
        </>
      }
      figures={[
        { label: 'Compatible', value: compatible ? compatible.rows.length : '—', color: IOT_ACCENT },
        { label: 'Device type', value: compatible?.driver || '—', color: IOT_COLORS.blue },
      ]}
      of={{ ...loaded, data: models }}
      filter={{
        rows: models ?? NONE,
        chips: compatible && <Tracker compatible={compatible} />,
      }}
      placeholder={t('Model, vendor...')}
      about={vindex}
      searched={({ model, vendor, category }) => [model, vendor, category]}
      keyOf={({ model }) => model}
      renderCard={(row) => <CompatibleCard row={row} onPress={() => open({ model: row.model, vindex })} />}
      empty={
        vindex ? (
          <Empty
            glyph={IOT_GLYPHS.catalog}
            title={t('No compatible accessory')}
            subtitle={t('This tracker exposes no link matching a known accessory.')}
          />
        ) : (
          <Empty
            glyph={IOT_GLYPHS.vehicle}
            title={t('Pick a vehicle')}
            subtitle={t('The server then lists what its tracker can carry.')}
          />
        )
      }
    >
      {opened && opened.vindex === vindex && (
        <SimulatedForm
          model={opened.model}
          vindex={vindex}
          tag={vehicle.name}
          onOpen={(key) => navigation.navigate('IotObject', { key, model: opened.model, tag: vehicle.name, vindex })}
          onClose={() => open(undefined)}
        />
      )}
    </ListPage>
  );
}

/** What the vehicle's tracker has to offer, as far as the server knows it. */
function Tracker({ compatible: { known, transports } }: { compatible: CompatibleAccessories }) {
  // The links and the notice are independent of each other: a known tracker without transports
  // shows neither. When `known` is false, the rows are a catalog and not a checked match, so the
  // notice has to stay with them.
  const t = useT();
  const { colors } = useTones();
  return (
    <View style={[styles.tracker, { backgroundColor: colors.surface, borderBottomColor: colors.divider }]}>
      {transports ? (
        <View style={styles.links}>
          <Text variant="caption" tone="quiet">
            {t('Links')}
          </Text>
          {splitList(transports).map((link) => (
            <Pill key={link} title={link} color={transportColor(link)} />
          ))}
        </View>
      ) : null}
      {!known && (
        <Notice>
          {t('This vehicle is not connected to this server: the whole catalog is shown, compatibility is NOT checked.')}
        </Notice>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  tracker: { borderBottomWidth: StyleSheet.hairlineWidth },
  links: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 16,
    paddingVertical: 8,
  },
});
