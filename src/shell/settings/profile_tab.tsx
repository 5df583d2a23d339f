import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { SessionUser } from '@/core/session/session';
import { Card, SectionTitle, Text, useTones } from '@/kit';
import { Avatar } from '@/kit/widgets';

import { Row } from '../subscription/rows';

const NAMELESS = 'T';
const UNLIMITED = -1;

export function ProfileTab({ user }: { user: SessionUser }) {
  const t = useT();
  const { colors } = useTones();
  const { username, company, accid, partner, expire } = user;
  const expiration = Number(expire) === UNLIMITED ? t('Unlimited') : String(expire || '');
  return (
    <>
      <View style={styles.who}>
        <Avatar name={[...username.trim()][0] ?? NAMELESS} size={72} />
        <Text variant="headline" weight="heavy" style={styles.name}>
          {username}
        </Text>
        <Text tone="quiet" style={styles.company}>
          {company}
        </Text>
      </View>
      <SectionTitle title={t('Informations')} />
      <Card padding={0} style={styles.card}>
        <Row label={t('Username')} value={username} colors={colors} />
        <Row label={t('Company')} value={company} colors={colors} />
        <Row label={t('Account ID')} value={String(accid || '')} colors={colors} />
        {partner === 1 && <Row label={t('Type')} value={t('Partner')} colors={colors} />}
        <Row label={t('Expiration')} value={expiration} colors={colors} />
      </Card>
    </>
  );
}

const styles = StyleSheet.create({
  who: { alignItems: 'center', gap: 4, paddingVertical: 12 },
  name: { marginTop: 8, textAlign: 'center' },
  company: { textAlign: 'center' },
  card: { overflow: 'hidden' },
});
