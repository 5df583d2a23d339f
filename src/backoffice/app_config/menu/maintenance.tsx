/*
 * Shows a card with three actions on the configuration table and runs two of them, seeding and
 * export, through one useWrite. The running keys of that hook both lock the rows and pick the one
 * that shows a spinner. Import just opens a sheet, which does its own asking and writing. Seeding
 * and import pass onChanged on, so that the caller learns of new values; export does not.
 */
import { useState } from 'react';
import { ActivityIndicator, StyleSheet } from 'react-native';

import { useT } from '@/core/i18n';
import { useWrite } from '@/core/state/write';
import { TONES } from '@/kit';
import { MenuCard, type MenuRow } from '@/kit/menu/menu_card';
import { Notice } from '@/kit/states/notice';

import { seedDefaults } from '../../api/app_config';
import { CONFIG_GLYPHS } from '../look';
import { ImportSheet } from './import_sheet';
import { shareConfig } from './share_config';

/** What is done to the whole table at once. */
export function Maintenance({ onChanged }: { onChanged: () => void }) {
  const t = useT();
  // running holds the keys passed to write. rowOf compares them with the row titles, so a key must
  // be the same translated text as its row's title, or the rows lock without a spinner.
  const { write, running } = useWrite();
  // The sheet is mounted while this is true, so closing it drops its text and the next opening
  // starts empty.
  const [importing, setImporting] = useState(false);

  const seed = () => {
    const title = t('Seed Defaults');
    // seedDefaults is passed uncalled, so that the question can come before the request.
    write(seedDefaults, {
      key: title,
      ask: {
        title,
        text: t('Insert default configuration values (existing keys will NOT be overwritten)?'),
        accept: title,
      },
      title,
      refused: 'Failed',
      ended: onChanged,
      tell: (inserted) => ({ title, text: `${inserted} ${t('entries added')}` }),
    });
  };
  const share = () =>
    write(shareConfig, {
      key: t('Export'),
      title: t('Export'),
      refused: 'Failed',
      unreachable: 'Cannot contact server.',
    });

  /** None can be started while one runs, which shows that it does. */
  const rowOf = ({ onPress, ...row }: MenuRow): MenuRow => ({
    ...row,
    onPress: running.length ? undefined : onPress,
    control: running.includes(row.title) && (
      <ActivityIndicator accessibilityLabel={t('Loading')} color={row.color} style={styles.spinner} />
    ),
  });
  return (
    <>
      <MenuCard
        title={t('Maintenance¦of the settings')}
        rows={[
          rowOf({
            glyph: CONFIG_GLYPHS.seed,
            color: TONES.darkGreen,
            onPress: seed,
            title: t('Seed Defaults'),
            subtitle: t('Insert the missing default keys'),
          }),
          rowOf({
            glyph: CONFIG_GLYPHS.export,
            color: '#3498db',
            onPress: share,
            title: t('Export'),
            subtitle: t('Share the whole table as JSON'),
          }),
          rowOf({
            glyph: CONFIG_GLYPHS.import,
            color: '#c0392b',
            onPress: () => setImporting(true),
            title: t('Import'),
            subtitle: t('Restore entries from a JSON export'),
          }),
        ]}
      />
      <Notice>{t('These settings are read live by the server. A wrong value can break a service.')}</Notice>
      {importing && <ImportSheet onImported={onChanged} onClose={() => setImporting(false)} />}
    </>
  );
}

const styles = StyleSheet.create({ spinner: { marginRight: 14 } });
