import { SectionList, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { Glyph } from '@/core/theme/icon';
import { Button, ListRow, SectionTitle, Sheet, Text, TONES } from '@/kit';

import type { AdminMonitoring } from '../socket/use_admin_monitoring';
import { useLink } from '../socket/use_link';
import { onOneLine } from './devices';

interface AlertsSheetProps {
  server: AdminMonitoring;
  visible: boolean;
  onClose: () => void;
}

interface Unit {
  key: string;
  title: string;
  subtitle?: string;
  glyph: Glyph;
  glyphColor: string;
}

/** The units that the server lets into no account, and those that lack airtime. */
export function AlertsSheet({ server, ...sheet }: AlertsSheetProps) {
  const t = useT();
  const whenLinked = useLink();
  const { failedLogins, airtimeChecks } = server;
  const sections = [
    {
      title: `${t('Units attempting to connect')} (${failedLogins.length})`,
      data: failedLogins.map(({ unitId, devType, accName, accCountry }): Unit => ({
        key: unitId,
        title: `${unitId} ${devType}`,
        subtitle: onOneLine(accName, accCountry),
        glyph: 'disconnected_car',
        glyphColor: TONES.amber,
      })),
    },
    {
      title: `${t('Units with airtime issue')} (${airtimeChecks.length})`,
      data: airtimeChecks.map(({ unitId, devType }): Unit => ({
        key: unitId,
        title: `${unitId} ${devType}`,
        glyph: 'simcard',
        glyphColor: TONES.red,
      })),
    },
  ];
  const refresh = () => {
    server.refreshFailed();
    server.refreshAirtime();
  };
  const clear = () => {
    server.clearFailed();
    server.clearAirtime();
  };
  return (
    <Sheet {...sheet} title={t('Pending & airtime')} scroll={false}>
      <View style={styles.links}>
        <Button title={t('Refresh')} variant="ghost" size="sm" onPress={() => whenLinked(refresh)} />
        <Button title={t('Clear')} variant="ghost" size="sm" onPress={clear} />
      </View>
      <SectionList
        sections={sections}
        keyExtractor={({ key }) => key}
        stickySectionHeadersEnabled={false}
        style={styles.list}
        renderSectionHeader={({ section }) => (
          <View style={styles.heading}>
            <SectionTitle title={section.title} />
            {section.data.length === 0 && <Text tone="quiet">—</Text>}
          </View>
        )}
        renderItem={({ item: { key: _, ...unit } }) => <ListRow {...unit} />}
      />
    </Sheet>
  );
}

const styles = StyleSheet.create({
  links: { flexDirection: 'row', paddingHorizontal: 4 },
  list: { flexGrow: 0, flexShrink: 1 },
  heading: { paddingHorizontal: 20, paddingBottom: 6 },
});
