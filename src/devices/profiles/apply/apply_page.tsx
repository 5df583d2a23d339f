/*
 * Lets the user tick vehicles and sends a device profile to them after a confirmation. The
 * vehicles load by device type, model and accounts; the search narrows only what is listed, while
 * the ticks are kept apart from it as a set of `vindex`. What is sent is worked out on each render
 * as the ticked ones among all loaded vehicles, so a tick survives a change of the search text.
 */
import { useDeferredValue, useState } from 'react';
import { StyleSheet } from 'react-native';

import { useT } from '@/core/i18n';
import { useLoad } from '@/core/state/load';
import { useWrite } from '@/core/state/write';
import { Button, Editor, Empty, LoadedList, nameOf, SaveBar, SearchField, Text, TONES } from '@/kit';
import { Notice } from '@/kit/states/notice';

import { applyProfile, listVehiclesForProfile, MOST_VEHICLES, type DeviceProfile } from '../../api/trackers/profiles';
import { DEV_GLYPHS } from '../../kit';
import { AccountFilter } from './account_filter';
import { linesOf, matching, withToggled } from './eligible';
import { AccountRow, VehicleRow } from './eligible_rows';

/**
 * One empty set serves as the start value and for each reset, so it must never be changed in
 * place; the read-only type guards that.
 */
const NONE: ReadonlySet<number> = new Set();

interface ApplyPageProps {
  /**
   * The items are only counted, for the subtitle, so their shape does not matter here.
   */
  profile: DeviceProfile & { items: readonly unknown[] };
  /** Whose vehicles are offered; none for all accounts. */
  accounts: readonly number[];
  onAccounts: (accounts: readonly number[]) => void;
  onClose: () => void;
}

/** Chooses the vehicles whose trackers get the profile's settings, and sends them there. */
export function ApplyPage({ profile, accounts, onAccounts, onClose }: ApplyPageProps) {
  const t = useT();
  const { dev_type, device_model, items } = profile;
  // The accounts are joined to text so that the key depends on the ids and not on the array: 3 and
  // 8 give `3,8`, however often the parent builds a new array.
  const vehicles = useLoad([dev_type, device_model, accounts.join()], () =>
    listVehiclesForProfile({ customers: accounts, dev_type, device_model }),
  );
  // May hold vehicles that the last load no longer has. Use `chosen` for counting and sending.
  const [ticked, setTicked] = useState(NONE);
  const [search, setSearch] = useState('');
  // The letter shows at once; the rows follow without holding up the next one.
  const wanted = useDeferredValue(search);
  const { write, busy } = useWrite();

  // Empty while loading as well as when nothing fits. The count in the header therefore looks at
  // `vehicles.data` and stays blank until that is there.
  const eligible = vehicles.data ?? [];
  const listed = matching(eligible, wanted);
  // One that is read no more has left the account, or got another device.
  const chosen = eligible.map(({ vindex }) => vindex).filter((vindex) => ticked.has(vindex));
  // Ticked but not shown by the search: with 5 chosen and 3 of them listed it is 2. They are sent
  // as well, which is why the question states their number.
  const hidden = chosen.length - listed.filter(({ vindex }) => ticked.has(vindex)).length;
  // `every` is true for an empty list; without the check on length the button would offer to clear
  // when nothing is listed.
  const isAllTicked = listed.length > 0 && listed.every(({ vindex }) => ticked.has(vindex));
  // Works from the last set and not from the one of this render, so two quick presses both count.
  const toggle = (members: readonly number[]) => setTicked((last) => withToggled(last, members));

  const chooseAccounts = (next: readonly number[]) => {
    // Without this, the ticks of an account that was left out would count again as soon as that
    // account is chosen once more.
    setTicked(NONE);
    onAccounts(next);
  };
  // A missing answer does not prove that nothing happened, so `unreachable` has a text of its own
  // that asks for a check before a second try. The page closes through `back`.
  const apply = () =>
    write(() => applyProfile(profile.id, chosen), {
      ask: {
        title: t('Apply profile'),
        text: [
          nameOf(profile),
          `${chosen.length} ${t(chosen.length > 1 ? 'devices will be reconfigured.' : 'device will be reconfigured.')}`,
          hidden > 0 && `${t('Hidden by the search:')} ${hidden}`,
          t('The settings are pushed to the hardware. This cannot be undone from here.'),
        ]
          .filter(Boolean)
          .join('\n\n'),
        accept: t('Apply'),
        danger: true,
      },
      about: nameOf(profile),
      title: t('Apply profile'),
      refused: 'Failed',
      unreachable:
        'The server did not answer, and the devices may be reconfigured all the same. Check one before you apply it again.',
      tell: { title: t('Apply profile'), text: `${chosen.length} ${t('devices queued for reconfiguration.')}` },
      back: onClose,
    });

  // The button for all replaces the set with the listed vehicles, whereas a press on an account
  // adds to it or takes from it. The list gets `data` as undefined until loaded, and `searched`
  // tells an empty search result from a device model without vehicles.
  return (
    <Editor
      title={t('Apply profile')}
      subtitle={`${nameOf(profile)} — ${items.length} ${t(items.length === 1 ? 'setting' : 'settings')}`}
      actions={
        <Text variant="small" weight="bold" tone="quiet" style={styles.count}>
          {vehicles.data ? `${chosen.length}/${eligible.length}` : ''}
        </Text>
      }
      about={nameOf(profile)}
      changed={false}
      saving={busy}
      onClose={onClose}
      scroll={false}
      footer={
        <SaveBar
          title={t('Apply') + (chosen.length ? ` (${chosen.length})` : '')}
          glyph={DEV_GLYPHS.apply}
          saving={busy}
          disabled={!chosen.length}
          onPress={apply}
        >
          <Button
            title={t(isAllTicked ? 'Clear¦untick all' : 'Select all')}
            variant="secondary"
            disabled={busy || !listed.length}
            onPress={() => setTicked(isAllTicked ? NONE : new Set(listed.map(({ vindex }) => vindex)))}
          />
        </SaveBar>
      }
    >
      <Notice color={TONES.red}>
        {[
          t('Only vehicles matching this device model are listed.'),
          eligible.length >= MOST_VEHICLES && t('There may be more: choose accounts to see theirs.'),
        ]
          .filter(Boolean)
          .join(' ')}
      </Notice>
      <AccountFilter value={accounts} onChange={chooseAccounts} />
      <SearchField value={search} onChange={setSearch} placeholder={t('Search a vehicle...')} />
      <LoadedList
        of={{ ...vehicles, data: vehicles.data && linesOf(listed) }}
        keyOf={(line) => (line.vehicle ? line.vehicle.vindex : line.account)}
        renderItem={(line) =>
          line.vehicle ? (
            <VehicleRow vehicle={line.vehicle} isChosen={ticked.has(line.vehicle.vindex)} onToggle={toggle} />
          ) : (
            <AccountRow
              account={line.account}
              members={line.members}
              count={line.members.filter((vindex) => ticked.has(vindex)).length}
              onToggle={toggle}
            />
          )
        }
        empty={
          <Empty
            searched={eligible.length > 0}
            glyph={DEV_GLYPHS.vehicle}
            title={t('No eligible vehicle')}
            subtitle={t('No vehicle uses this device model.')}
          />
        }
        withReason
      />
    </Editor>
  );
}

const styles = StyleSheet.create({ count: { marginRight: 12 } });
