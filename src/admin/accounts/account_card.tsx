import { StyleSheet, View } from 'react-native';

import { customerDisplayName, type BillingCustomer } from '@/billing/api/customers';
import { config } from '@/config';
import { Chevron, Fact, RecordCard, TONES, useTones } from '@/kit';

export function AccountCard({ account, onPress }: { account: BillingCustomer; onPress: () => void }) {
  const { colors } = useTones();
  const { country, disabled, id, ispartner, online, vehicles = 0 } = account;
  const isOperators = id === config.operatorAccountId;
  return (
    <RecordCard
      title={customerDisplayName(account)}
      subtitle={[`#${id}`, country].filter(Boolean).join(' • ')}
      sign={{ glyph: ispartner ? 'users1' : 'user', color: isOperators ? TONES.red : colors.primary }}
      marks={
        <View style={styles.counts}>
          <Fact label="Online" text={online} color={TONES.green} bold />
          {disabled > 0 && <Fact label="Disabled" text={disabled} color={TONES.amber} />}
          <Fact label="Vehicles" text={vehicles} />
          <Chevron />
        </View>
      }
      onPress={onPress}
    />
  );
}

const styles = StyleSheet.create({ counts: { flexDirection: 'row', alignItems: 'center', gap: 8 } });
