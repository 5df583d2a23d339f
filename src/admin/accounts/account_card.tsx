import { StyleSheet, View } from 'react-native';

import { customerDisplayName, type BillingCustomer } from '@/billing/api/customers';
import { config } from '@/config';
import { useT } from '@/core/i18n';
import { Chevron, Fact, RecordCard, TONES, useTones } from '@/kit';

export function AccountCard({ account, onPress }: { account: BillingCustomer; onPress: () => void }) {
  const t = useT();
  const { colors } = useTones();
  const { country, disabled, id, ispartner, online, vehicles = 0 } = account;
  const isOperators = id === config.operatorAccountId;
  return (
    <RecordCard
      title={customerDisplayName(account)}
      subtitle={[`#${id}`, country].filter(Boolean).join(' • ')}
      sign={{ glyph: ispartner ? 'users1' : 'user', color: isOperators ? TONES.red : colors.primary }}
      marks={<Chevron />}
      onPress={onPress}
    >
      <View style={styles.counts}>
        <Fact text={`${vehicles} ${t('vehicles')}`} />
        <Fact text={`${online} ${t('online')}`} color={TONES.green} bold />
        {disabled > 0 && <Fact text={`${disabled} ${t('disabled')}`} color={TONES.amber} />}
      </View>
    </RecordCard>
  );
}

const styles = StyleSheet.create({ counts: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 12 } });
