/** What the screens about a tank's calibration table share: which tank it is, and their frame. */
import { useState, type ComponentProps, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { useLoad, type Loaded } from '@/core/state/load';
import { Empty, LoadedView, nameOf, PickerButton, PickerSheet, Screen, StatBand } from '@/kit';

import { listTankProfiles, type TankProfile } from '../api/profiles';
import { IOT_GLYPHS } from '../kit';
import { ChoiceBar } from '../shared/choice_bar';
import { IotScopeIgnoredNote } from '../shared/scope_bar';

export interface TankChoice {
  /** 0 while there is none. */
  id: number;
  /** As it is listed; an id from a link may be in no list. */
  profile: TankProfile | undefined;
  /** "" while there is none. */
  name: string;
  choose: (id: number) => void;
  profiles: Loaded<TankProfile[]>;
  /** A reading being tried, so that it can be compared from tank to tank. */
  tried: string;
  tryReading: (text: string) => void;
}

/** Begins with the tank that a link names, else with the first one. */
export function useTankChoice(given?: number | string): TankChoice {
  // A colleague's new profile may come first, and would take the place of the one that shows.
  const profiles = useLoad('tank profiles', listTankProfiles, { once: true });
  const [chosen, choose] = useState(Number(given) || 0);
  const [tried, tryReading] = useState('');
  const id = chosen || profiles.data?.[0]?.id || 0;
  const profile = profiles.data?.find((one) => one.id === id);
  const name = id ? nameOf(profile ?? { id, name: '' }) : '';
  return { id, profile, name, choose, profiles, tried, tryReading };
}

interface TankPageProps {
  title: string;
  tank: TankChoice;
  figures: ComponentProps<typeof StatBand>['items'];
  /** Buttons of the header. */
  actions?: ReactNode;
  /** A button beside the tank. */
  beside?: ReactNode;
  onRefresh: () => void;
  refreshing: boolean;
  /** Shown once there is a tank. */
  children: ReactNode;
}

export function TankPage({ title, tank, figures, actions, beside, onRefresh, refreshing, children }: TankPageProps) {
  const t = useT();
  const { profiles } = tank;
  const refresh = () => {
    profiles.reloadQuietly();
    onRefresh();
  };
  return (
    <Screen
      title={title}
      subtitle={tank.name || t('No tank profile')}
      align="start"
      actions={actions}
      onRefresh={refresh}
      refreshing={refreshing}
      scroll={false}
    >
      <IotScopeIgnoredNote />
      <ChoiceBar>
        <View style={styles.bar}>
          <TankButton tank={tank} onRefresh={onRefresh} />
          {beside}
        </View>
      </ChoiceBar>
      <StatBand items={figures} />
      {tank.id ? (
        children
      ) : (
        <LoadedView
          of={profiles}
          withReason
          empty={<Empty glyph={IOT_GLYPHS.profile} title={t('No tank profile')} />}
        />
      )}
    </Screen>
  );
}

function TankButton({ tank, onRefresh }: Pick<TankPageProps, 'tank' | 'onRefresh'>) {
  const t = useT();
  const [isOpen, setOpen] = useState(false);
  const { data = [], failed, reading, reloadQuietly } = tank.profiles;
  const open = () => {
    if (failed && !reading) reloadQuietly();
    setOpen(true);
  };
  return (
    <>
      <PickerButton
        name={t('Tank profile')}
        title={tank.name || t('Pick a tank profile')}
        glyph={IOT_GLYPHS.catalog}
        onPress={open}
        style={styles.tank}
      />
      <PickerSheet
        visible={isOpen}
        title={t('Tank profile')}
        options={data.map((profile) => ({
          value: profile.id,
          name: nameOf(profile) + (profile.capacity_liters ? ` — ${profile.capacity_liters} L` : ''),
        }))}
        value={tank.id}
        onSelect={(id) => (id === tank.id ? onRefresh() : tank.choose(id))}
        onClose={() => setOpen(false)}
        searchable
      />
    </>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  tank: { flex: 1, minWidth: 0 },
});
