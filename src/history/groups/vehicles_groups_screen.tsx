/*
 * Shows vehicles and groups under two tabs and carries out changes to them. A tap first records
 * what is meant in `selection`, `moving` or `naming`; the bulk bar, the group picker or the name
 * dialog then appears from that state, and its answer goes to `fleet.change` as a function that
 * does the work. Vehicles leave the selection once their change has succeeded, so those that
 * failed stay selected for another try. While something is selected, going back clears the
 * selection instead of leaving the screen.
 */
import { usePreventRemove } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { MAY_EXIST } from '@/core/server/failure_texts';
import { useKeyName } from '@/core/state/current';
import { agreeToEffects } from '@/core/state/effects';
import { useLoad } from '@/core/state/load';
import { thisAccount } from '@/core/state/soon';
import { inTurn } from '@/core/state/turns';
import type { Agree } from '@/core/state/write';
import {
  ChipRow,
  IconButton,
  LoadedView,
  OldNotice,
  PickerSheet,
  Screen,
  TextDialog,
  UI_GLYPHS,
  useTones,
} from '@/kit';
import { toggled } from '@/kit/lists/groups';

import {
  loadDrivers,
  storeVehiclesBulk,
  type BulkChange,
  type GroupedVehicle,
  type VehicleSettingsGroup,
} from '../api/vehicle_settings';
import { BulkBar } from './bulk_bar';
import { selectedIn } from './entries';
import { GroupList } from './group_list';
import { moveVehicles } from './moving';
import { groupNamer } from './naming';
import { useFleetGroups } from './use_fleet_groups';
import { VehicleList } from './vehicle_list';

/**
 * `as const` keeps the two values as literal types, from which the type of the `tab` state is
 * taken.
 */
const TABS = [
  { value: 'vehicles', label: 'Vehicles' },
  { value: 'groups', label: 'Groups' },
] as const;

/**
 * Clearing puts back this one set, so clearing twice gives React the same value and causes no
 * further change.
 */
const NONE: ReadonlySet<number> = new Set();

type Navigation = ScreenProps<'VehiclesGroups'>['navigation'];

/** The account's vehicles and the groups that they are in. */
export function VehiclesGroupsScreen({ navigation }: ScreenProps<'VehiclesGroups'>) {
  // A new key mounts a fresh editor, which drops the tab, the selection and any open sheet or
  // dialog of the one before.
  return <Editor key={useKeyName('groups')} navigation={navigation} />;
}

function Editor({ navigation }: { navigation: Navigation }) {
  const t = useT();
  const { colors, tint } = useTones();
  const fleet = useFleetGroups();
  // Loaded here and not in the bulk bar, since the bar is unmounted each time the selection
  // becomes empty.
  const drivers = useLoad('drivers', loadDrivers);
  const [tab, setTab] = useState<(typeof TABS)[number]['value']>('vehicles');
  // Holds the `oid` of each selected vehicle. Selecting has no flag of its own: it follows from
  // the size, so unticking the last vehicle also ends it.
  const [selection, setSelection] = useState(NONE);
  /** The vehicles whose new group is being chosen. */
  const [moving, setMoving] = useState<{ vehicles: readonly number[]; from?: number }>();
  // Without `group` the dialog makes a new group, with it the dialog renames. `store` is built
  // once on opening, from the groups known then, and serves each attempt until the dialog closes.
  const [naming, setNaming] = useState<{ group?: VehicleSettingsGroup; store: ReturnType<typeof groupNamer> }>();
  const selecting = selection.size > 0;
  const clear = () => setSelection(NONE);
  // The phone's own way back leaves the selection first, too.
  usePreventRemove(selecting, clear);

  const { groups } = fleet;
  // Covers both loading and a first load that failed. The hooks all stand above this return,
  // because React needs them in the same order on each render.
  if (!groups) {
    return (
      <Screen title={t('Vehicles and Groups')} onBack={() => navigation.goBack()}>
        <LoadedView of={{ ...fleet, data: groups }} failure={t('Could not load')} />
      </Screen>
    );
  }

  const select = ({ oid }: GroupedVehicle) => setSelection((last) => toggled(last, oid));
  // Works on the latest selection and not on the one from when the request began, so a vehicle
  // picked meanwhile is kept. From 12, 11, 13 with 12 done, 11 and 13 remain.
  const deselect = (done: readonly number[]) =>
    setSelection((last) => new Set([...last].filter((vindex) => !done.includes(vindex))));
  // Each vehicle is reported as soon as it has moved and is deselected at that moment. If 12 moves
  // and 11 is then refused, the selection already lacks 12 and a second try starts with 11.
  const applyMove = (vehicles: readonly number[], groupId: number) => {
    fleet.change(`move ${vehicles.join()} ${groupId}`, () =>
      moveVehicles(vehicles, groupId, (moved) => deselect([moved])),
    );
  };
  const applyBulk = (change: BulkChange, said: string) => {
    // Copied once, so that the vehicles named in the question, sent in the request and deselected
    // at the end are the same, whatever is ticked in between.
    const vehicles = [...selection];
    // Splits the selected vehicles by the current search: with 12, 11 and 13 selected and "13"
    // typed, LT 13 is seen, LT 11 and LT 12 are hidden.
    const { seen, hidden } = selectedIn(groups, fleet.shown, selection);
    const store = async (agree: Agree) => {
      // Taken before the question opens and called just before the request, so that the check
      // spans the time in which the question waits for an answer.
      const stays = thisAccount();
      const text = t('This replaces the value that each of these vehicles has now.');
      // One selected vehicle in sight gives two empty lists, and the change goes ahead unasked.
      // One that the search hides is still named in the second list.
      const known = await agreeToEffects(agree, { title: said, text, accept: t('Change') }, [
        // A single one that is in sight was chosen by its name.
        { says: t('Vehicles'), names: vehicles.length > 1 ? seen : [] },
        { says: t('Hidden by the search'), names: hidden },
      ]);
      // The whole list goes into one call, so it succeeds or fails together. That is why the
      // deselecting below waits for `done`, unlike a move, which reports vehicle by vehicle.
      await inTurn(vehicles, async () => {
        stays();
        await storeVehiclesBulk(vehicles, change, known);
      });
    };
    fleet.change('store', store, { done: () => deselect(vehicles) });
  };
  const openName = (group?: VehicleSettingsGroup) => setNaming({ group, store: groupNamer(groups, group) });
  const submitName = (name: string) => {
    if (!naming) return;
    // It may have been closed and opened for another group in the meantime.
    const close = () => setNaming((last) => (last === naming ? undefined : last));
    // The extra text is for a new group only: if no answer comes back, the group may have been
    // made already, and a second try could meet its own name.
    fleet.change('name', () => naming.store(name), { done: close, unreachable: naming.group ? undefined : MAY_EXIST });
  };

  return (
    <Screen
      scroll={false}
      title={t('Vehicles and Groups')}
      subtitle={selecting ? `${selection.size} ${t('selected')}` : undefined}
      count={tab === 'groups' ? groups.length : fleet.shown.reduce((sum, { children }) => sum + children.length, 0)}
      onBack={selecting ? clear : () => navigation.goBack()}
      actions={
        tab === 'groups' ? (
          <IconButton glyph={UI_GLYPHS.add} label="New group" color={tint} onPress={() => openName()} />
        ) : (
          <IconButton glyph={UI_GLYPHS.refresh} label="Refresh" disabled={fleet.loading} onPress={fleet.reload} />
        )
      }
      footer={
        selecting ? (
          <BulkBar
            count={selection.size}
            busy={fleet.busy}
            drivers={drivers}
            onGroup={() => setMoving({ vehicles: [...selection] })}
            onChange={applyBulk}
          />
        ) : undefined
      }
    >
      <View style={[styles.tabs, { backgroundColor: colors.surface }]}>
        <ChipRow
          scroll={false}
          options={TABS}
          value={tab}
          onChange={(chosen) => {
            setTab(chosen);
            // Vehicles can be ticked only under their own tab. A selection left over would keep
            // the bulk bar below the groups and go on catching the way back.
            clear();
          }}
        />
      </View>
      {fleet.failed && <OldNotice failed={fleet.failed} onRetry={fleet.reload} />}
      {tab === 'groups' ? (
        <GroupList fleet={fleet} onName={openName} />
      ) : (
        <VehicleList
          fleet={fleet}
          selection={selection}
          onOpen={({ oid }) => navigation.navigate('VehicleEdit', { vindex: oid })}
          onSelect={select}
          onMove={({ oid, groupId }) => setMoving({ vehicles: [oid], from: groupId })}
        />
      )}
      <PickerSheet
        visible={moving !== undefined}
        title={t('Move to group')}
        options={groups.map(({ oid, text }) => ({ value: oid, name: text }))}
        value={moving?.from}
        onSelect={(group) => applyMove(moving?.vehicles ?? [], group)}
        onClose={() => setMoving(undefined)}
        searchable
      />
      {naming && (
        <TextDialog
          title={t(naming.group ? 'Rename group' : 'New group')}
          initial={naming.group?.text}
          placeholder={t('Group name')}
          busy={fleet.busy}
          onAccept={submitName}
          onClose={() => setNaming(undefined)}
        />
      )}
    </Screen>
  );
}

const styles = StyleSheet.create({
  tabs: { paddingHorizontal: 12, paddingVertical: 4 },
});
