/*
 * Lays out the display settings in sections for theme, region, map and notifications. The rows
 * tied to the server read and write a form that the parent owns, so nothing is sent from here. The
 * other controls go straight to their own stores: the language mode, the phone's storage and the
 * notification service. If the form or the list of languages could not be read, a notice with a
 * retry appears among the regional rows.
 */
import { useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { SUPPORTED_LANGS, useI18n, useT } from '@/core/i18n';
import { notificationService } from '@/core/notifications/notification_service';
import type { Form } from '@/core/state/forms';
import { useLoad, type Loaded } from '@/core/state/load';
import { Button, Card, FormSwitch, SectionTitle, Text } from '@/kit';
import { storage } from '@/platform/storage';

import { SEARCH_RADII, STOP_LENGTHS, TIME_ZONES } from './choices';
import { ComboRow } from './combo_row';
import type { DisplaySettingsRow, ServerLanguage } from './display_settings';
import { ThemeChoice } from './theme_choice';

/** Whether the map opens the information of a vehicle that was searched for, or only goes there. */
const PREF_AUTO_INFOWINDOW = 'torvane_pref_auto_infowindow';

interface DisplayTabProps {
  form: Form<DisplaySettingsRow>;
  languages: Loaded<ServerLanguage[]>;
}

/** The server's four settings wait for "Save"; everything else acts at once and stays on the phone. */
export function DisplayTab({ form, languages }: DisplayTabProps) {
  const t = useT();
  // `mode` may be "auto" as well as a language code, which is why that option is put before the
  // supported languages below.
  const { mode, setMode } = useI18n();
  const spoken = SUPPORTED_LANGS.map(({ code, name }) => ({ value: code, name }));
  // Until the list has loaded there are no options, and the row shows the bare code that the form
  // holds.
  const offered = (languages.data ?? []).map(({ code, name }) => ({ value: code, name }));
  // Either source can fail alone. One notice stands for both, and its retry reloads only those
  // that failed.
  const unread = [form, languages].filter((source) => source.failed);
  // Ties a row to one field of the form. A field without a value becomes an empty string, which
  // the row shows as "---"; a choice changes the form and waits there.
  const bound = (field: keyof DisplaySettingsRow) => ({
    value: form.values[field] ?? '',
    onChange: (value: string) => form.set(field, value),
  });

  return (
    <>
      <SectionTitle title={t('Theme')} />
      <Card>
        <ThemeChoice />
      </Card>

      <SectionTitle title={t('Regional')} />
      <Rows>
        <ComboRow
          label="Language"
          options={[{ value: 'auto', label: 'Auto' }, ...spoken]}
          value={mode}
          onChange={setMode}
        />
        {unread.length > 0 && (
          <Unread
            loading={unread.some((source) => source.loading)}
            onRetry={() => unread.forEach((source) => source.reload())}
          />
        )}
        <ComboRow label="Server language" options={offered} {...bound('lang')} />
        <ComboRow label="Time zone" options={TIME_ZONES} {...bound('tzone')} />
      </Rows>

      <SectionTitle title={t('Map')} />
      <Rows>
        <ComboRow label="WayPoints search" options={SEARCH_RADII} {...bound('precision')} />
        <ComboRow label="Report stops from" options={STOP_LENGTHS} {...bound('stperiod')} />
        <AutoInfoSwitch />
      </Rows>

      <SectionTitle title={t('Notifications')} />
      <Rows>
        <NotificationSwitches />
      </Rows>
    </>
  );
}

/**
 * The negative margin moves the first row's top line out of the card, and the card's hidden
 * overflow cuts it off. Both are needed for that.
 */
function Rows({ children }: { children: ReactNode }) {
  return (
    <Card padding={0} style={styles.card}>
      <View style={styles.rows}>{children}</View>
    </Card>
  );
}

/** Without it the defaults below would pass for the account's own settings. */
function Unread({ loading, onRetry }: { loading: boolean; onRetry: () => void }) {
  const t = useT();
  return (
    <View accessibilityLiveRegion="polite" style={styles.unread}>
      <Text variant="small" weight="semibold" tone="error" style={styles.unreadText}>
        {t('Cannot contact server.')}
      </Text>
      <Button title={t('Retry')} variant="ghost" loading={loading} onPress={onRetry} />
    </View>
  );
}

/**
 * The preference is stored as the text "true" or "false". Only "false" turns the switch off, so it
 * is on while loading, when nothing was stored and when reading failed.
 */
function AutoInfoSwitch() {
  const stored = useLoad(PREF_AUTO_INFOWINDOW, () => storage.get(PREF_AUTO_INFOWINDOW).catch(() => null));
  const change = (isOn: boolean) => {
    // The shown value changes before the write, so the switch moves at once. A failed write is
    // ignored and does not move it back.
    stored.change(() => String(isOn));
    storage.set(PREF_AUTO_INFOWINDOW, String(isOn)).catch(() => {});
  };
  return <FormSwitch label="Auto vehicle info on search" value={stored.data !== 'false'} onChange={change} />;
}

/**
 * The service is read once, when the switches first appear, and the copies in state are what is
 * drawn. Each handler must therefore change both: without the service the choice has no effect,
 * and without the state the switch would not move.
 */
function NotificationSwitches() {
  const [sound, setSound] = useState(() => notificationService.isSoundEnabled());
  const [vibration, setVibration] = useState(() => notificationService.isVibrationEnabled());
  return (
    <>
      <FormSwitch
        label="Alerts sound"
        value={sound}
        onChange={(isOn) => {
          notificationService.setSoundEnabled(isOn);
          setSound(isOn);
        }}
      />
      <FormSwitch
        label="Alerts vibration"
        value={vibration}
        onChange={(isOn) => {
          notificationService.setVibrationEnabled(isOn);
          setVibration(isOn);
        }}
      />
    </>
  );
}

const styles = StyleSheet.create({
  card: { overflow: 'hidden' },
  // Each row begins with a line; the first one's stays outside the card.
  rows: { marginTop: -1, paddingHorizontal: 16 },
  unread: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  unreadText: { flexShrink: 1 },
});
