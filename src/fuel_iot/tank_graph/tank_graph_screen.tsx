/*
 * Shows the daily fuel figures of one vehicle, or of the whole fleet, over a chosen number of
 * days. The vehicle, the length of the window and the fleet's zone make up the load key, and
 * `readDays` turns the server's answer into a `TankDays`. That one result feeds the totals, the
 * charts in the list's header and the rows below them. Rows are keyed by position, because those
 * of several vehicles can share a date.
 */
import { useState } from 'react';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useLoad } from '@/core/state/load';
import { useStore } from '@/core/state/store';
import { addDays, formatDate } from '@/core/time/days';
import { fleetNow, fleetZone } from '@/core/time/fleet_clock';
import { ChipRow, Empty, fmtAmount, LoadedList, Screen, StatBand, type PickerOption } from '@/kit';
import { FavoriteButton, makeFav } from '@/kit/menu/favourites';

import { getDailyFuelStats, getFleetFuelStatus } from '../api/monitoring';
import { IOT_COLORS, IOT_GLYPHS } from '../kit';
import { ChoiceBar } from '../shared/choice_bar';
import { IotScopeBar } from '../shared/scope_bar';
import { useScopeKey } from '../shared/scope_key';
import { optionOf, useVehicleChoice, VehicleButton } from '../shared/vehicle_choice';
import { DayRow } from './day_row';
import { TankCharts } from './tank_charts';
import { tankDays } from './tank_days';

const WINDOWS: readonly PickerOption<number>[] = [
  { value: 7, label: '7 d' },
  { value: 30, label: '30 d' },
  { value: 90, label: '90 d' },
];

const listVehicles = async () => (await getFleetFuelStatus()).map(({ vindex, tag }) => optionOf(vindex, tag));

async function readDays(vindex: number, length: number) {
  // Read once, so that both ends of the window come from the same moment. With a length of 7 on
  // the 20th, it runs from the 13th to the 20th.
  const now = fleetNow();
  const firstDay = formatDate(addDays(now, -length));
  // Sorting and summing happen within the load, not on each render.
  return tankDays(await getDailyFuelStats({ vindex, firstDay, lastDay: formatDate(now) }));
}

export function TankGraphScreen({ route }: ScreenProps<'TankGraph'>) {
  const t = useT();
  const vehicle = useVehicleChoice(listVehicles, route.params);
  const { vindex } = vehicle;
  const [length, setLength] = useState(30);
  // `readDays` takes its dates from the fleet's clock and not from an argument, so the zone has to
  // be in the key for a change of it to count.
  const zone = useStore(fleetZone);
  // A vehicle number of 0 asks for the whole fleet. An undefined one is a choice not yet made, and
  // gets null for a key so that the two are not mixed up.
  const loaded = useLoad(useScopeKey(vindex === undefined ? null : [vindex, length, zone]), () =>
    readDays(vindex ?? 0, length),
  );
  const { data } = loaded;
  const wholeFleet = t('Whole fleet');
  // Takes undefined too, since there are no totals before the first answer.
  const litres = (value: number | undefined) => fmtAmount(value, { unit: 'L' });

  return (
    <Screen
      title={t('Tank graph')}
      subtitle={vehicle.name || wholeFleet}
      align="start"
      actions={<FavoriteButton fav={makeFav('TankGraph')} />}
      onRefresh={loaded.reload}
      refreshing={loaded.loading}
      scroll={false}
    >
      <IotScopeBar />
      <ChoiceBar>
        <VehicleButton of={vehicle} none={wholeFleet} offersNone />
      </ChoiceBar>
      <StatBand
        items={[
          { label: 'Consumed', value: litres(data?.consumed.total), color: IOT_COLORS.fuel },
          { label: 'Refilled', value: litres(data?.refilled.total), color: IOT_COLORS.good },
          { label: 'Lost', value: litres(data?.lost.total), color: data?.lost.total ? IOT_COLORS.bad : undefined },
        ]}
      />
      <ChipRow options={WINDOWS} value={length} onChange={setLength} />
      <LoadedList
        of={{ ...loaded, data: data?.rows }}
        keyOf={(_, position) => position}
        header={data?.rows.length ? <TankCharts of={data} /> : undefined}
        renderItem={(day) => <DayRow day={day} named={!vindex} />}
        withReason
        empty={
          <Empty
            glyph={IOT_GLYPHS.fuel}
            title={t('No data')}
            subtitle={t('The daily aggregation has produced nothing over this window.')}
          />
        }
      />
    </Screen>
  );
}
