import { Pressable, StyleSheet, View } from 'react-native';

import { Alert } from '@/core/dialogs/alerts';
import { fill, useT } from '@/core/i18n';
import { dateWriter, EmptyState, ListRow, Panel, SectionTitle, TONES, UI_GLYPHS } from '@/kit';
import { SwipeRow } from '@/kit/lists/swipe_row';

import type { EnrolledDriver } from './face_store';

const writeDate = dateWriter({ day: '2-digit', month: '2-digit', year: 'numeric' }, 'fr-FR');

interface EnrolledDriversProps {
  drivers: readonly EnrolledDriver[];
  onRemove: (driver: EnrolledDriver) => void;
}

export function EnrolledDrivers({ drivers, onRemove }: EnrolledDriversProps) {
  const t = useT();
  const askRemove = (driver: EnrolledDriver) =>
    Alert.alert(t('Delete?'), fill(t('Delete {0} ?'), `${driver.name} (ID ${driver.driverId})`), [
      { text: t('No'), style: 'cancel' },
      { text: t('Yes'), style: 'destructive', onPress: () => onRemove(driver) },
    ]);
  return (
    <View>
      <SectionTitle title={`${t('ENROLLED DRIVERS')} (${drivers.length})`} />
      <Panel>
        {drivers.length === 0 && (
          <View style={styles.empty}>
            <EmptyState glyph="user" title={t('No enrolled driver')} />
          </View>
        )}
        {drivers.map((driver) => (
          <SwipeRow
            key={driver.driverId}
            name={driver.name}
            actions={[{ label: 'Delete', glyph: UI_GLYPHS.del, color: TONES.red, onPress: () => askRemove(driver) }]}
          >
            <Pressable focusable={false} onLongPress={() => askRemove(driver)}>
              <ListRow
                glyph="user"
                title={driver.name}
                subtitle={`ID ${driver.driverId} · ${writeDate(new Date(driver.enrolledAt))}`}
              />
            </Pressable>
          </SwipeRow>
        ))}
      </Panel>
    </View>
  );
}

const styles = StyleSheet.create({ empty: { padding: 16 } });
