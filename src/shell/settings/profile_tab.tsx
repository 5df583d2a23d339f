import { StyleSheet, Text, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { SessionUser } from '@/core/session/session';
import { Card, SectionTitle, useTones } from '@/kit';
import { Avatar } from '@/kit/widgets';

import { Row } from '../subscription/rows';

const NAMELESS = 'T';
const UNLIMITED = -1;

export function ProfileTab({ user }: { user: SessionUser }) {
  const t = useT();
  const { colors, quiet } = useTones();
  const { username, company, accid, partner, expire } = user;
  const expiration = Number(expire) === UNLIMITED ? t('Unlimited') : String(expire || '');
  return (
    <>
      <View style={styles.who}>
        <Avatar name={[...username.trim()][0] ?? NAMELESS} size={72} />
        <Text style={[styles.name, { color: colors.text }]}>{username}</Text>
        <Text style={[styles.company, { color: quiet }]}>{company}</Text>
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
  name: { marginTop: 8, fontSize: 20, fontWeight: '800', textAlign: 'center' },
  company: { fontSize: 14, textAlign: 'center' },
  card: { overflow: 'hidden' },
});
