/*
 * Lists the profiles of one device type or of all types, and leads to the page of the one that is
 * pressed. The chosen type is the key of the loaded records, so another choice brings another
 * list. Loading, the form and deletion come from one shared hook, while copying is a write of its
 * own that ends in a reload. What a card offers depends on the user's rights and on whether the
 * profile is global.
 */
import { useState } from 'react';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { MAY_EXIST } from '@/core/server/failure_texts';
import { useMayAdminister } from '@/core/session/rights';
import { useChoices } from '@/core/state/choices';
import { useReloadOnFocus } from '@/core/state/poll';
import { useWrite } from '@/core/state/write';
import { ChoiceButton, ChoiceRow, Empty, ListPage, nameOf, useRecords } from '@/kit';
import type { RowAction } from '@/kit/lists/swipe_row';
import { makeFav } from '@/kit/menu/favourites';

import {
  deleteProfile,
  duplicateProfile,
  listDeviceTypes,
  listProfiles,
  type DeviceProfile,
} from '../api/trackers/profiles';
import { DEV_ACCENT, DEV_COLORS, DEV_GLYPHS } from '../kit';
import { ProfileCard } from './profile_card';
import { ProfileForm } from './profile_form';

/**
 * Stands for no particular type: the first state, the first option of the button, and what the
 * shown label is compared with.
 */
const ALL_TYPES = '';

/** Named sets of tracker settings: the platform's, and the account's own. */
export function DeviceProfilesScreen({ navigation }: ScreenProps<'DeviceProfiles'>) {
  const t = useT();
  const mayEdit = useMayAdminister();
  const types = useChoices(listDeviceTypes);
  const [type, setType] = useState(ALL_TYPES);
  // The key has to follow the type, because `list` asks for that type: with a fixed key the
  // records of the type before could pass for those of the new one.
  const { loaded, editing, add, presses, askToDelete } = useRecords({
    key: type,
    title: t('Device Profiles'),
    question: t('Delete'),
    list: () => listProfiles({ dev_type: type }),
    // One of another type than is listed can be added, too.
    reread: () => listProfiles(),
    remove: deleteProfile,
    called: nameOf,
    asks: (name) => `${name} — ${t('Delete this profile and its settings?')}`,
  });
  useReloadOnFocus(loaded);
  const { write } = useWrite({ parallel: true });

  const profiles = loaded.data ?? [];
  // The platform's profiles are counted and the account's own are the rest, so the two figures
  // always add up to the total: 5 profiles with 2 global ones give 3 own.
  const ofPlatform = profiles.filter(({ is_global }) => is_global).length;
  const typeOptions = types.options.map(({ code, name }) => ({ value: code, name: `${name} (${code})` }));

  // Nothing is added to the rows here; the copy comes into view through the reload. The key is the
  // profile's id, which tells copies of different profiles apart when they run in parallel.
  const clone = (profile: DeviceProfile) =>
    write(() => duplicateProfile(profile.id), {
      key: String(profile.id),
      about: nameOf(profile),
      title: t('Device Profiles'),
      refused: 'Failed',
      unreachable: MAY_EXIST,
      ended: loaded.reload,
    });
  // An empty list for who may not administer, the copy alone for a global profile, and all three
  // actions for an own one. The copy comes first in both cases.
  const actionsOn = (profile: DeviceProfile): RowAction[] => {
    if (!mayEdit) return [];
    const copy: RowAction = {
      label: 'Clone¦make a copy',
      glyph: DEV_GLYPHS.clone,
      color: DEV_COLORS.profile,
      // Copies at once, without a question, as it takes nothing away; deleting goes through
      // `askToDelete`.
      onPress: () => clone(profile),
    };
    if (profile.is_global) return [copy];
    // Editing has to be an action of its own, because pressing the card itself opens the profile's
    // settings and not this form.
    return [
      copy,
      { label: 'Edit', glyph: DEV_GLYPHS.edit, color: DEV_COLORS.edit, onPress: presses(profile).onPress },
      { label: 'Delete', glyph: DEV_GLYPHS.del, color: DEV_COLORS.remove, onPress: () => askToDelete(profile) },
    ];
  };

  return (
    <ListPage
      title={t('Device Profiles')}
      favourite={makeFav('DeviceProfiles')}
      figures={[
        { label: 'Profiles', value: profiles.length, color: DEV_ACCENT },
        { label: 'Own', value: profiles.length - ofPlatform },
        { label: 'Global', value: ofPlatform, color: DEV_COLORS.global },
      ]}
      of={loaded}
      filter={{
        rows: profiles,
        chips: (
          <ChoiceRow>
            <ChoiceButton
              label="Device type"
              glyph={DEV_GLYPHS.serial}
              shown={
                type === ALL_TYPES
                  ? t('All device types')
                  : (types.options.find(({ code }) => code === type)?.name ?? type)
              }
              options={[{ value: ALL_TYPES, label: 'All device types' }, ...typeOptions]}
              value={type}
              onChange={(next) => {
                // Setting the same type again would change no state and so load nothing. Picking
                // the type that already shows therefore works as a refresh.
                if (next === type) loaded.reload();
                setType(next);
              }}
              onOpen={types.retry}
            />
          </ChoiceRow>
        ),
      }}
      placeholder={t('Search a profile...')}
      searched={({ name, device_model, description }) => [name, device_model, description]}
      renderCard={(profile) => (
        <ProfileCard
          profile={profile}
          actions={actionsOn(profile)}
          onPress={() => navigation.navigate('DeviceProfileDetail', { id: profile.id, name: profile.name })}
        />
      )}
      empty={
        <Empty
          glyph={DEV_GLYPHS.profile}
          title={t('No profile')}
          subtitle={t('No configuration profile for this device type.')}
        />
      }
      onAdd={mayEdit ? add : undefined}
    >
      {editing && <ProfileForm editing={editing} types={types} />}
    </ListPage>
  );
}
