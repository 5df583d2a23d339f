import { useState } from 'react';

import { useT, type TextKey } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { failureInWords } from '@/core/server/failure_texts';
import { useLoad } from '@/core/state/load';
import { useReloadOnFocus } from '@/core/state/poll';
import { ChipRow, Empty, ListPage, PickerButton, PickerSheet, Screen, UI_GLYPHS } from '@/kit';
import { makeFav } from '@/kit/menu/favourites';

import {
  listInstallerClients,
  listInstallerVehicles,
  type InstallerClient,
  type InstallerVehicle,
} from '../api/installer';
import { setIotScope } from '../api/scope';
import { IOT_COLORS, IOT_GLYPHS } from '../kit';
import { ChoiceBar } from '../shared/choice_bar';
import { InstallForm } from './install_form';
import { VehicleCard } from './vehicle_card';

const isInstalled = ({ installed_at }: InstallerVehicle) => Boolean(installed_at);

const FILTERS = {
  all: () => true,
  todo: (vehicle: InstallerVehicle) => !isInstalled(vehicle),
  done: isInstalled,
};

/** For partners who fit fuel equipment. They choose here whose vehicles they see, whatever client is chosen elsewhere. */
export function IotInstallerScreen({ navigation }: ScreenProps<'IotInstaller'>) {
  const t = useT();
  // A new one may come first, and would take the place of the one that shows.
  const clients = useLoad(0, listInstallerClients, { once: true });
  const [chosen, choose] = useState(0);
  const client = clients.data?.find(({ userid }) => userid === chosen) ?? clients.data?.[0];
  const loaded = useLoad(client?.userid ?? null, async () => (client ? listInstallerVehicles(client.userid) : []));
  useReloadOnFocus(loaded);
  const [filter, setFilter] = useState<keyof typeof FILTERS>('all');
  const [opened, open] = useState<InstallerVehicle>();
  if (clients.failed && !clients.data && !clients.loading)
    return <Reserved why={clients.failed} onRetry={clients.reload} />;

  const vehicles = loaded.data ?? [];
  const count = (passes: (vehicle: InstallerVehicle) => boolean) => vehicles.filter(passes).length;
  const counted = (label: TextKey, passes: (vehicle: InstallerVehicle) => boolean) =>
    loaded.data ? `${t(label)} (${count(passes)})` : t(label);
  const filters = [
    { value: 'all', name: counted('All', FILTERS.all) },
    { value: 'todo', name: counted('To do', FILTERS.todo) },
    { value: 'done', name: counted('Done', FILTERS.done) },
  ] as const;
  const configure = ({ vindex, tag }: InstallerVehicle) => {
    // The configuration is that of the client chosen for all these screens.
    if (client?.userid) setIotScope({ id: client.userid, name: client.client });
    navigation.navigate('IotVehicleConfig', { vindex, tag });
  };

  return (
    <ListPage
      title={t('Installer console')}
      subtitle={client?.client || t('Pick a client')}
      favourite={makeFav('IotInstaller')}
      bar={<ClientBar clients={clients.data ?? []} client={client} onChoose={choose} />}
      figures={[
        { label: 'Vehicles', value: vehicles.length, color: IOT_COLORS.sky },
        { label: 'Configured', value: count(({ configured }) => configured === 1), color: IOT_COLORS.blue },
        { label: 'Installed', value: count(isInstalled), color: IOT_COLORS.good },
      ]}
      of={client ? loaded : { ...clients, data: clients.data && [] }}
      filter={{
        rows: vehicles.filter(FILTERS[filter]),
        chips: <ChipRow options={filters} value={filter} onChange={setFilter} />,
        chosen: filter,
      }}
      placeholder={t('Plate, IMEI or reference...')}
      searched={({ tag, imei, install_ref }) => [tag, imei, install_ref]}
      keyOf={({ vindex }) => vindex}
      renderCard={(vehicle) => (
        <VehicleCard vehicle={vehicle} onConfigure={() => configure(vehicle)} onRecord={() => open(vehicle)} />
      )}
      empty={
        <Empty
          glyph={IOT_GLYPHS.vehicle}
          title={t('No vehicle')}
          subtitle={client ? undefined : t('Pick a client to see the state of its fleet.')}
        />
      }
    >
      {opened && client && (
        <InstallForm client={client.userid} vehicle={opened} onSent={loaded.reload} onClose={() => open(undefined)} />
      )}
    </ListPage>
  );
}

interface ClientBarProps {
  clients: readonly InstallerClient[];
  client: InstallerClient | undefined;
  onChoose: (userid: number) => void;
}

function ClientBar({ clients, client, onChoose }: ClientBarProps) {
  const t = useT();
  const [isOpen, setOpen] = useState(false);
  const options = clients.map(({ userid, client: name, equipes, vehicules }) => ({
    value: userid,
    name: `${name || `#${userid}`} (${equipes}/${vehicules})`,
  }));
  return (
    <ChoiceBar>
      <PickerButton
        name={t('Client')}
        title={client?.client || t('Pick a client')}
        glyph={IOT_GLYPHS.client}
        onPress={() => setOpen(true)}
      />
      <PickerSheet
        visible={isOpen}
        title={t('Client')}
        options={options}
        value={client?.userid}
        onSelect={onChoose}
        onClose={() => setOpen(false)}
        searchable
      />
    </ChoiceBar>
  );
}

/** Whose clients these are is the server's to say, and it tells nobody else. */
function Reserved({ why, onRetry }: { why: Error; onRetry: () => void }) {
  const t = useT();
  const reason = t(failureInWords(why, { refused: 'Server returned an error.' }));
  return (
    <Screen title={t('Installer console')} scroll={false}>
      <Empty
        glyph={UI_GLYPHS.warning}
        title={t('Reserved access')}
        subtitle={`${reason}\n\n${t('This console is reserved for installer partners.')}`}
        action={t('Retry')}
        onAction={onRetry}
      />
    </Screen>
  );
}
