/*
 * Loads one profile by the id in the route and shows its settings under category headings. A
 * change is made through two overlays on the same page: a form for one setting, and a page that
 * applies the profile to vehicles. The loaded profile is the shared state: storing or deleting a
 * setting patches its items in place, and quiet reloads bring it back in line with the server. The
 * catalogue is asked for once the profile is known, and adds names, units and descriptions to the
 * settings.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useMayAdminister } from '@/core/session/rights';
import { useChoices } from '@/core/state/choices';
import { useKeyName } from '@/core/state/current';
import { useLoad } from '@/core/state/load';
import { useReloadOnFocus } from '@/core/state/poll';
import { removeRecord } from '@/core/state/record_writes';
import { useWrite } from '@/core/state/write';
import { Empty, LoadedList, LoadedView, nameOf, SaveBar, Screen, StatBand, TONES, type Editing } from '@/kit';
import { listedBy } from '@/kit/records/records';
import { Notice } from '@/kit/states/notice';

import { listCatalogSettings } from '../api/trackers/catalog';
import { deleteProfileItem, getProfile, listProfileItems, type ProfileItem } from '../api/trackers/profiles';
import { DEV_ACCENT, DEV_GLYPHS } from '../kit';
import { ApplyPage } from './apply/apply_page';
import { targetOf } from './profile_card';
import { CategoryHeading, SettingCard } from './setting_card';
import { SettingForm } from './setting_form';
import { linesOf } from './settings';

/**
 * What a profile sets a tracker to, and the way to push it to some. A link can put another profile in the place of the
 * one that shows: what was open or chosen for that one must not be applied to it.
 */
export function DeviceProfileDetailScreen({ route }: ScreenProps<'DeviceProfileDetail'>) {
  // A changed key makes React unmount the page and mount a new one, so the open form, the apply
  // page and the chosen accounts start empty for the other profile.
  return <ProfilePage key={useKeyName(route.params.id)} {...route.params} />;
}

/**
 * The hooks stand above the early return for a missing profile, so their number and order stay the
 * same between the render without data and the one with it.
 */
function ProfilePage({ id, name }: ScreenProps<'DeviceProfileDetail'>['route']['params']) {
  const t = useT();
  const mayAdminister = useMayAdminister();
  const loaded = useLoad(id, () => getProfile(id));
  useReloadOnFocus(loaded);
  const profile = loaded.data;
  // The empty object keeps this line from throwing before the profile is there; both fields are
  // undefined then.
  const { dev_type, device_model } = profile ?? {};
  // Which settings exist depends on the device type and model, so the key stays null until the
  // profile that names them has been loaded.
  const catalog = useChoices(
    () => listCatalogSettings({ dev_type, device_model }),
    profile ? [dev_type, device_model] : null,
  );
  // Three states: undefined is a closed form, an empty object is a form for a new setting, and an
  // object with a row is a form for that setting.
  const [opened, setOpened] = useState<{ row?: ProfileItem }>();
  const [applies, setApplies] = useState(false);
  // Held here and not in the apply page, which is unmounted on closing: the accounts chosen there
  // are still chosen when it is opened again for the same profile.
  const [accounts, setAccounts] = useState<readonly number[]>([]);
  const { write } = useWrite({ parallel: true });
  // Without the catalogue settings show by their ids alone, and any value can be typed.
  const reload = () => {
    // Both are asked again, since the catalogue may have failed while the profile loaded; the
    // cards would otherwise go on showing bare ids.
    loaded.reload();
    catalog.retry();
  };

  // The name from the link serves as the title while there is no profile to take one from.
  if (!profile) {
    return (
      <Screen title={name || t('Profile')} scroll={false}>
        <LoadedView
          of={loaded}
          empty={
            <Empty
              glyph={DEV_GLYPHS.profile}
              title={t('Profile not found')}
              subtitle={t('It may have been deleted.')}
            />
          }
          withReason
        />
      </Screen>
    );
  }

  const { items, is_global } = profile;
  // Rights alone are not enough: a global profile stays read-only here even for an administrator,
  // though applying it is still offered below.
  const mayEdit = mayAdminister && !is_global;
  // Headings and settings share one flat list, so the number of categories is the difference: 4
  // settings in 3 categories give 7 lines, and 7 - 4 = 3.
  const lines = linesOf(items);
  // Works on the items that show at that moment rather than on those of this render, so two
  // changes in a row don't undo each other. With nothing loaded it changes nothing.
  const changeItems = (next: (all: ProfileItem[]) => ProfileItem[]) =>
    loaded.change((shown) => shown && { ...shown, items: next(shown.items) });

  const reread = () => listProfileItems(id);
  // The second function tells from a fresh list whether the setting is still there, which settles
  // a deletion whose own answer leaves that open.
  const remove = (item: ProfileItem) =>
    removeRecord(
      () => deleteProfileItem(item.id),
      async () => (await reread()).some((other) => other.id === item.id),
    );
  const askToDelete = (item: ProfileItem) =>
    write(() => remove(item), {
      ask: {
        title: t('Delete'),
        text: `${item.settingid} — ${t('Remove this setting from the profile?')}`,
        accept: t('Delete'),
        danger: true,
      },
      key: String(item.id),
      about: item.settingid,
      title: t('Device Profiles'),
      refused: 'Failed',
      ended: loaded.reloadQuietly,
      // The quiet reload follows the server, while `done` below takes the setting off the page
      // without waiting for that reload.
      done: () => {
        changeItems((all) => all.filter((other) => other.id !== item.id));
        // Closes the form only if it shows the deleted setting. A deletion started from a card's
        // swipe action must not close a form that is open for another one.
        setOpened((last) => (last?.row?.id === item.id ? undefined : last));
      },
    });
  const row = opened?.row;
  // What the form needs to save, compare and delete, for a new setting and an existing one alike;
  // without a row there is no delete.
  const editing: Editing<ProfileItem> = {
    row,
    reread,
    listed: listedBy(loaded)?.items,
    screenTitle: t('Device Profiles'),
    called: ({ settingid }) => settingid,
    onSent: loaded.reloadQuietly,
    // Merges the stored fields into the row being edited. For a new setting `row` is undefined, no
    // id matches, and the items stay as they are.
    onStored: (changes) =>
      changeItems((all) => all.map((other) => (other.id === row?.id ? { ...other, ...changes } : other))),
    onDelete: row && (() => askToDelete(row)),
    onClose: () => setOpened(undefined),
  };

  return (
    <Screen
      title={nameOf(profile)}
      subtitle={targetOf(profile)}
      onRefresh={reload}
      refreshing={loaded.loading}
      scroll={false}
      footer={
        mayAdminister && items.length > 0 ? (
          <SaveBar title={t('Apply to vehicles')} glyph={DEV_GLYPHS.apply} onPress={() => setApplies(true)} />
        ) : undefined
      }
    >
      <StatBand
        items={[
          { label: 'Settings', value: items.length, color: DEV_ACCENT },
          { label: 'Categories', value: lines.length - items.length },
          { label: 'Owner', value: t(is_global ? 'Global' : 'Own') },
        ]}
      />
      {is_global && (
        <Notice color={TONES.amber}>{t('Platform profile — duplicate it to make your own version.')}</Notice>
      )}
      <LoadedList
        of={{ ...loaded, reload, data: lines }}
        keyOf={(line) => (line.item ? line.item.id : line.category)}
        renderItem={(line) => (
          <View style={styles.place}>
            {line.item ? (
              <SettingCard
                item={line.item}
                kind={catalog.options.find(({ settingid }) => settingid === line.item.settingid)}
                edits={
                  mayEdit
                    ? { onPress: () => setOpened({ row: line.item }), onDelete: () => askToDelete(line.item) }
                    : undefined
                }
              />
            ) : (
              <CategoryHeading {...line} />
            )}
          </View>
        )}
        empty={
          <Empty
            glyph={DEV_GLYPHS.setting}
            title={t('No setting')}
            subtitle={t(mayEdit ? 'Add settings from the device catalog.' : 'This profile has no setting yet.')}
          />
        }
        onAdd={mayEdit ? () => setOpened({}) : undefined}
      />
      {opened && <SettingForm profile={profile} catalog={catalog} editing={editing} />}
      {applies && (
        <ApplyPage profile={profile} accounts={accounts} onAccounts={setAccounts} onClose={() => setApplies(false)} />
      )}
    </Screen>
  );
}

const styles = StyleSheet.create({ place: { marginHorizontal: 12, marginTop: 10 } });
