/*
 * Lists the accessories of the chosen account and vehicle, with counts above and a search over
 * them. useWhose holds the choice; its userid and vindex go into both the load's key and its
 * request, so a new choice brings a new list. Pressing a card opens that accessory's own screen,
 * and coming back reads the list again.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { navigate } from '@/core/navigation/navigation';
import { useLoad } from '@/core/state/load';
import { useReloadOnFocus } from '@/core/state/poll';
import { Empty, ListPage, PickerButton, PickerSheet, TONES } from '@/kit';
import type { Glyph } from '@/core/theme/icon';
import { makeFav } from '@/kit/menu/favourites';

import { listInstances } from '../api/accessories';
import { IOT_ACCENT, IOT_COLORS, IOT_GLYPHS } from '../kit';
import { useScopeKey } from '../shared/scope_key';
import { IotScopeBar } from '../shared/scope_bar';
import { ObjectCard } from './object_card';
import { useWhose } from './use_whose';

export function IotObjectsScreen() {
  const t = useT();
  const { userid, vindex, account, vehicle } = useWhose();
  // Both ids must stay in the key: a list loaded for one vehicle would otherwise stand for
  // another. A vindex of 0 asks for every vehicle.
  const loaded = useLoad(useScopeKey([userid, vindex]), () => listInstances({ vindex, client_userid: userid }));
  // One may have been removed or changed on its own screen.
  useReloadOnFocus(loaded);
  // Until something has loaded there is no data, and the counts start from an empty list.
  const objects = loaded.data ?? [];
  const simulated = objects.filter((one) => one.simulated).length;
  // The figures count the whole loaded list, not what a search leaves of it. The account's button
  // needs more than one option, because the first is the usual account itself.
  return (
    <ListPage
      favourite={makeFav('IotObjects')}
      title={t('Connected objects')}
      subtitle={[account.name, vehicle.name].filter(Boolean).join(' — ')}
      bar={<IotScopeBar />}
      figures={[
        { label: 'Objects', value: objects.length, color: IOT_ACCENT },
        { label: 'Online', value: objects.filter((one) => one.connected).length, color: TONES.green },
        { label: 'Simulated', value: simulated, color: simulated ? IOT_COLORS.simulated : undefined },
      ]}
      of={loaded}
      filter={{
        rows: objects,
        chips: (
          <View style={styles.choices}>
            {account.options.length > 1 && <Choice title={t('Account')} glyph={IOT_GLYPHS.client} of={account} />}
            <Choice title={t('Vehicle')} glyph={IOT_GLYPHS.vehicle} of={vehicle} />
          </View>
        ),
      }}
      placeholder={t('Model, plate or identifier...')}
      searched={({ model, tag, label, deviceid }) => [model, tag, label, deviceid]}
      keyOf={({ key }) => key}
      renderCard={(object) => (
        <ObjectCard
          of={object}
          onPress={() => {
            // Takes the object's own vindex, since the screen's is 0 while all vehicles are
            // listed. A userid of 0 is passed as undefined, which keeps the chosen client.
            const { key, model, tag } = object;
            navigate('IotObject', { key, model, tag, vindex: object.vindex, userid: userid || undefined });
          }}
        />
      )}
      empty={
        <Empty
          glyph={IOT_GLYPHS.object}
          title={t('No object')}
          subtitle={t('Pick a vehicle: some accessories are only read from its last frame.')}
        />
      }
    />
  );
}

interface ChoiceProps {
  title: string;
  glyph: Glyph;
  of: ReturnType<typeof useWhose>['account' | 'vehicle'];
}

/**
 * A button with its sheet, used for account and vehicle alike, as both have the same shape.
 * Whether the sheet is open is kept here, apart for each use; the chosen value stays in useWhose.
 */
function Choice({ title, glyph, of }: ChoiceProps) {
  const [isOpen, setOpen] = useState(false);
  return (
    <View style={styles.choice}>
      <PickerButton
        name={title}
        title={of.name}
        glyph={glyph}
        onPress={() => {
          // Asks for the options again on opening, so a list that failed to load gets another
          // chance.
          of.retry();
          setOpen(true);
        }}
      />
      <PickerSheet
        visible={isOpen}
        title={title}
        options={of.options}
        value={of.value}
        onSelect={of.choose}
        onClose={() => setOpen(false)}
        searchable
      />
    </View>
  );
}

const styles = StyleSheet.create({
  choices: { flexDirection: 'row', gap: 8, paddingHorizontal: 12, paddingVertical: 10 },
  choice: { flex: 1, minWidth: 0 },
});
