/*
 * Lists GPRS devices page by page, filtered by customer, period and search text, and opens a sheet
 * for the one that is pressed. Customer and period can be handed over by the screen that navigates
 * here, and are the user's to change from then on. The filters feed the paged request, whose
 * loaded rows supply both the cards and the figures above them. With a single customer chosen, a
 * button can also ask his devices for their position by SMS.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { usePages } from '@/core/state/pages';
import { useReloadOnFocus } from '@/core/state/poll';
import { useSearch } from '@/core/state/search';
import { useWrite } from '@/core/state/write';
import { Icon } from '@/core/theme/icon';
import { Button, ChoiceButton, ChoiceRow, countOf, Empty, fmtAmount, ListPage, TONES, useTones } from '@/kit';
import { screenFav } from '@/kit/menu/favourites';

import {
  GPRS_PERIODS,
  listGprsCustomers,
  listGprsDevices,
  requestQuickLocation,
  type GprsDevice,
} from '../../api/hotline/gprs';
import { HOTLINE_COLORS, HOTLINE_GLYPHS } from '../../kit';
import { ALL, CustomerButton, useCustomerChoice } from '../../shared/customer_choice';
import { DeviceCard } from './device_card';
import { DeviceSheet } from './device_sheet';

const TITLE = 'GPRS volume analyser';
const PAGE_SIZE = 60;
const FAVOURITE = screenFav('HotlineGprs', { label: TITLE, glyph: HOTLINE_GLYPHS.gprs, color: HOTLINE_COLORS.gprs });

/** The customers' trackers with their SIM cards: who is connected, and who uses up his data. */
export function HotlineGprsScreen({ route }: ScreenProps<'HotlineGprs'>) {
  const t = useT();
  // The route's customer is a starting choice; without one the list begins with all of them.
  const customer = useCustomerChoice(listGprsCustomers, route.params?.customer);
  // `??` and not `||`, because 0 is a valid period and would otherwise turn into `ALL`.
  const [period, setPeriod] = useState(route.params?.period ?? ALL);
  const search = useSearch();
  // The list of keys names everything that the request depends on. A filter added to the request
  // has to be added here too, or rows found under its old value would stay. Rows are told apart by
  // `id`.
  const devices = usePages(
    [customer.id, period, search.wanted],
    ({ start, limit }) => listGprsDevices({ customer: customer.id, period, query: search.wanted, start, limit }),
    { size: PAGE_SIZE, keyOf: ({ id }) => id },
  );
  useReloadOnFocus(devices);
  // Holds the row as it was when pressed, so a later reload of the list doesn't alter a sheet that
  // is open.
  const [opened, setOpened] = useState<GprsDevice>();

  const loaded = devices.data ?? [];
  // This and the volume cover the loaded rows alone and grow as pages come in: with 60 of 300
  // loaded and 45 of them linked, the figures say 45 online and 15 offline.
  const online = loaded.filter(({ linked }) => linked).length;
  const volume = loaded.reduce((sum, { gprs_vol }) => sum + gprs_vol, 0);
  // A period that is not among the options falls back to the filter's own name, so the subtitle
  // and the button still have a text.
  const periodName = t(GPRS_PERIODS.find(({ value }) => value === period)?.label ?? 'Devices Status');

  // The location button needs one real customer, hence the check for an id above 0. Its key makes
  // a new button for another customer, so the progress of a request doesn't carry over to the next
  // name.
  return (
    <ListPage
      title={t(TITLE)}
      // The state stands before the name, since its button cuts the hours off.
      subtitle={() =>
        [`${loaded.length}/${devices.total ?? '…'}`, periodName, customer.id !== ALL && customer.name]
          .filter(Boolean)
          .join(' · ')
      }
      favourite={FAVOURITE}
      figures={[
        { label: 'Devices', value: countOf(devices), apart: true },
        { label: 'Online', value: fmtAmount(online), color: TONES.green },
        { label: 'Offline', value: fmtAmount(loaded.length - online), color: TONES.gray },
        { label: 'Mo loaded', value: fmtAmount(volume) },
      ]}
      of={devices}
      filter={{
        rows: loaded,
        chips: (
          <ChoiceRow>
            <CustomerButton of={customer} />
            <ChoiceButton
              label="Devices Status"
              glyph={HOTLINE_GLYPHS.filter}
              shown={periodName}
              options={GPRS_PERIODS}
              value={period}
              onChange={setPeriod}
            />
          </ChoiceRow>
        ),
      }}
      search={search.field}
      placeholder={t('Plate, serial, SIM or customer...')}
      header={
        customer.id > 0 ? <LocationButton key={customer.id} customer={customer.id} name={customer.name} /> : undefined
      }
      renderCard={(device) => <DeviceCard device={device} onPress={() => setOpened(device)} />}
      empty={
        <Empty glyph={HOTLINE_GLYPHS.gprs} title={t('No device')} subtitle={t('No device matches this filter.')} />
      }
    >
      {opened && <DeviceSheet device={opened} onClose={() => setOpened(undefined)} />}
    </ListPage>
  );
}

/** Has the server ask all of a customer's trackers for their position by SMS. */
function LocationButton({ customer, name }: { customer: number; name: string }) {
  const t = useT();
  const { tint } = useTones();
  const { write, busy } = useWrite();
  const title = t('Location SMS');
  // Nothing is sent before the user accepts, with the customer's name in the question. A missing
  // answer has its own text, since an SMS can't be called back and the request may have got
  // through; calling that a failure would invite a second round.
  const send = () =>
    write(() => requestQuickLocation(customer), {
      ask: { title, text: `${name}\n${t('Confirm to Send location via SMS?')}`, accept: t('Send') },
      about: name,
      title,
      refused: 'Operation Failed',
      unreachable: 'The server did not answer, and the SMS may have been sent.',
      tell: { title, text: t('Operation Success') },
    });
  return (
    <Button
      title={title}
      variant="secondary"
      icon={<Icon glyph="sms_tracking" size={18} color={tint} />}
      busy={busy}
      onPress={send}
      style={styles.location}
    />
  );
}

const styles = StyleSheet.create({ location: { marginHorizontal: 12, marginTop: 10 } });
