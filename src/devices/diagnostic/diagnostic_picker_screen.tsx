/*
 * Lists the active vehicles of one account or of all, so that one can be picked and opened in the
 * diagnostic screen. A first read without a query gives the list and its counts. If that read
 * comes back full, a search makes a second read with the text; otherwise the rows at hand are
 * enough. Whichever read is in use then passes through the same filter by connection and text
 * before it is shown.
 */
import { useDeferredValue, useState } from 'react';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useLoad } from '@/core/state/load';
import { useReloadOnFocus } from '@/core/state/poll';
import { useSearch } from '@/core/state/search';
import { finder } from '@/core/text/finder';
import { TONES } from '@/core/theme/tones';
import { CameraMark, parseTagCamera } from '@/fleet/shared/vehicle_tag';
import { CardText, ChipRow, ChoiceButton, ChoiceRow, Empty, ListPage, RecordCard } from '@/kit';
import { makeFav } from '@/kit/menu/favourites';

import { listFleetCustomers, listFleetVehicles, type FleetDevice } from '../api/trackers/fleet';
import { DEV_COLORS, DEV_GLYPHS } from '../kit';

/**
 * The value that `listFleetVehicles` takes for all accounts.
 */
const ALL_CUSTOMERS = -1;

/** As many as are read at once. Where there are more, the server is asked for what is searched. */
const MOST = 300;

/** The tracker to test is chosen here. */
export function DiagnosticPickerScreen({ navigation }: ScreenProps<'DiagnosticPicker'>) {
  const t = useT();
  const customers = useLoad('customers', listFleetCustomers).data ?? [];
  const [customer, choose] = useState(ALL_CUSTOMERS);
  const [link, setLink] = useState<'all' | 'online'>('all');
  // `field.value` is the text in the box and filters the rows at hand; `wanted` is what goes to
  // the server.
  const { wanted, field } = useSearch();
  const read = async (query = '') => (await listFleetVehicles({ customer, query, actived: 1, limit: MOST })).rows;
  // The key holds the customer alone, so typing doesn't read this list again.
  const first = useLoad([customer], () => read());
  // The limit itself counts as cut: 300 rows may be all there are or not, while 299 are surely
  // complete.
  const isCut = (first.data?.length ?? 0) >= MOST;
  // A null key means that nothing is read. The customer belongs in the key because `read` uses it:
  // the same text has other results in another account.
  const found = useLoad(isCut && wanted ? [customer, wanted] : null, () => read(wanted));
  useReloadOnFocus(first);
  useReloadOnFocus(found);

  const devices = first.data ?? [];
  // With 300 rows read, of which 120 are connected, the figures are "300+" and "120+", as the rest
  // was never counted. Below the limit they are plain numbers.
  const counted = (rows: readonly FleetDevice[]) => `${rows.length}${isCut ? '+' : ''}`;
  const total = counted(devices);
  const online = counted(devices.filter(({ linked }) => linked));
  const of = isCut && wanted ? found : first;
  // The deferred text lets the box keep up with typing while the filtering of a long list follows.
  const isFound = finder(useDeferredValue(field.value));
  // Stays undefined until the read in use has data. The server's finds are filtered here again, so
  // a row shows only if the text is found in its tag, serial or model.
  const rows = of.data?.filter(
    ({ linked, tag, gprsid, dev_model }) => (link === 'all' || linked) && isFound(tag, gprsid, dev_model),
  );

  const nameOf = (id: number) => customers.find((one) => one.id === id)?.name || `#${id}`;
  // Choosing the same account again leaves the state, and with it the keys, unchanged, so nothing
  // would be read; the reloads make that choice act as a refresh.
  const chooseCustomer = (id: number) => {
    if (id === customer) {
      first.reload();
      found.reload();
    }
    choose(id);
  };
  // Serial and model are read as empty texts where the server has none; they are passed on as
  // undefined, so the next screen gets either a real value or nothing.
  const open = ({ id, tag, gprsid, dev_model, linked }: FleetDevice) =>
    navigation.navigate('DeviceDiagnostic', {
      vindex: id,
      tag,
      serial: gprsid || undefined,
      model: dev_model || undefined,
      linked,
    });

  // The figures and the counts on the chips come from the first read even while a search shows
  // other rows. The chips leave their counts out until that read has arrived, rather than show 0.
  return (
    <ListPage
      title={t('Diagnostic case')}
      subtitle={t('Pick the device to test')}
      favourite={makeFav('DiagnosticPicker')}
      figures={[
        { label: 'Devices', value: total, color: DEV_COLORS.diagnostic },
        { label: 'Online', value: online, color: TONES.green },
      ]}
      of={of}
      filter={{
        rows: rows ?? [],
        chips: (
          <>
            {customers.length > 1 && (
              <ChoiceRow>
                <ChoiceButton
                  label="Customer"
                  glyph={DEV_GLYPHS.account}
                  shown={customer === ALL_CUSTOMERS ? t('All accounts') : nameOf(customer)}
                  options={customers.map(({ id, name }) => ({ value: id, name }))}
                  value={customer}
                  onChange={chooseCustomer}
                  searchable
                />
              </ChoiceRow>
            )}
            <ChipRow
              options={[
                { value: 'all', name: t('All') + (first.data ? ` (${total})` : '') },
                { value: 'online', name: t('Online') + (first.data ? ` (${online})` : '') },
              ]}
              value={link}
              onChange={setLink}
              accent={DEV_COLORS.diagnostic}
            />
          </>
        ),
      }}
      search={field}
      placeholder={t('Plate, serial or model...')}
      renderCard={(device) => <DeviceCard device={device} onPress={() => open(device)} />}
      empty={
        <Empty glyph={DEV_GLYPHS.vehicle} title={t('No device')} subtitle={t('No vehicle matches these filters.')} />
      }
    />
  );
}

/**
 * A tag without a label falls back to the id, such as "#7". Serial and model are joined only where
 * they exist, so one alone has no separator, and neither gives a dash.
 */
function DeviceCard({ device, onPress }: { device: FleetDevice; onPress: () => void }) {
  const t = useT();
  const { id, tag, gprsid, dev_model, linked, cmpname } = device;
  return (
    <RecordCard
      sign={{ glyph: DEV_GLYPHS.setting, color: DEV_COLORS.diagnostic }}
      title={parseTagCamera(tag).label || `#${id}`}
      subtitle={[gprsid, dev_model].filter(Boolean).join(' · ') || '—'}
      pill={{ title: t(linked ? 'Online' : 'Offline'), color: linked ? TONES.green : TONES.gray }}
      marks={<CameraMark tag={tag} />}
      onPress={onPress}
    >
      {cmpname ? <CardText lines={1}>{cmpname}</CardText> : null}
    </RecordCard>
  );
}
