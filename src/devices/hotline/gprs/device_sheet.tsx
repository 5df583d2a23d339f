/*
 * Shows everything known about one GPRS device in a sheet, from its SIM card to its last position
 * and its sleep hours. It loads nothing: the values come from the row that was pressed in the
 * list, and the state, battery and usage texts are shared with the card. Prepaid devices get
 * further rows about their refills.
 */
import { View } from 'react-native';

import { useT } from '@/core/i18n';
import { parseLoc } from '@/fleet/shared/formatted_loc';
import { fmtAmount, fmtDateTime, InfoRow, Pill, Sheet, TONES } from '@/kit';
import { Sign } from '@/kit/look/sign';

import type { GprsDevice } from '../../api/hotline/gprs';
import { HOTLINE_GLYPHS } from '../../kit';
import { isBatteryLow } from '../shared/usage';
import { batteryText, stateOf, usageText } from './device_card';

/**
 * `visible` is fixed, so the sheet is open for as long as it is mounted; the owner closes it by no
 * longer rendering it when `onClose` is called.
 */
export function DeviceSheet({ device, onClose }: { device: GprsDevice; onClose: () => void }) {
  const t = useT();
  const { label, color } = stateOf(device);
  // A battery or an interval of 0 is taken as not known and shown as a dash. The sleep hours count
  // only with `s_mode` set: a start of 22 and an end of 6 read "22h → 6h".
  const { battv, intervals, s_mode, s_start, s_end } = device;
  return (
    <Sheet
      visible
      onClose={onClose}
      title={device.tag}
      subtitle={device.cmpname}
      sign={<Sign glyph={HOTLINE_GLYPHS.link} color={color} />}
      mark={<Pill title={t(label)} color={color} filled />}
    >
      <View>
        <InfoRow label="Serial" value={device.gprsid} />
        <InfoRow label="Device type" value={device.dev_type} />
        <InfoRow label="SIM number" value={device.smsno} />
        <InfoRow label="Carrier" value={device.carrier || device.carrier_code} />
        <InfoRow label="IMSI" value={device.imsi} />
        <InfoRow label="Data usage" value={usageText(device)} />
        <InfoRow label="Last connection" value={fmtDateTime(device.last_connect)} />
        <InfoRow label="Last position" value={fmtDateTime(device.update)} />
        <InfoRow label="Location" value={placeOf(device)} whole />
        <InfoRow label="Speed" value={fmtAmount(device.speed, { unit: 'km/h' })} />
        <InfoRow
          label="Battery"
          value={battv > 0 ? batteryText(device) : '—'}
          color={isBatteryLow(device) ? TONES.red : undefined}
        />
        <InfoRow label="Report interval" value={intervals ? `${intervals} s` : '—'} />
        <InfoRow label="Sleep mode" value={s_mode ? `${s_start}h → ${s_end}h` : t('Disabled')} />
        <InfoRow label="Inputs" value={device.inputs} />
        <InfoRow label="Outputs" value={device.outputs} />
        {device.prepaid && <Airtime device={device} />}
      </View>
    </Sheet>
  );
}

/**
 * Parts that are absent leave no stray separator: "[17m] Rue 1.120 [=] Depot" becomes "17m · Rue
 * 1.120 · Depot". An empty place is returned as it came, though `parseLoc` has been called with it
 * by then.
 */
function placeOf({ location: sent }: GprsDevice) {
  const { distance, location, zone } = parseLoc(sent);
  return sent && [distance, location, zone].filter(Boolean).join(' · ');
}

/** How a prepaid SIM card is refilled. */
function Airtime({ device }: { device: GprsDevice }) {
  // One failed retry is still shown plainly; the colour turns red from 2 on.
  const { script_name, last_prepaid, last_prepaid_amount, airtime_retry } = device;
  // Built in any case but shown only with a date, so an amount without one gives a dash. An empty
  // amount drops out and leaves the date alone.
  const refill = [fmtDateTime(last_prepaid), last_prepaid_amount].filter(Boolean).join(' · ');
  return (
    <>
      <InfoRow label="Airtime script" value={script_name} />
      <InfoRow label="Last refill" value={last_prepaid ? refill : '—'} />
      <InfoRow label="Refill retries" value={airtime_retry} color={airtime_retry > 1 ? TONES.red : undefined} />
    </>
  );
}
