import { useBillingAccess } from '@/core/billing/billing';
import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { CardText, Empty, ListPage, RecordCard, Screen } from '@/kit';

import { listBanks, type BankAccount } from '../api/banks';
import { BANK_SIGN } from '../kit';
import { useBillingLoad } from '../shared/use_billing';

/** The company's own bank accounts; each leads to its ledger. */
export function BanksListScreen({ navigation }: ScreenProps<'BanksList'>) {
  const t = useT();
  const { isReadOnly } = useBillingAccess();
  const banks = useBillingLoad(['bank', 'payment'], isReadOnly ? null : 'banks', listBanks);
  if (isReadOnly) {
    return (
      <Screen title={t('Banks')}>
        <Empty glyph={BANK_SIGN.glyph} title={t('Bank module not available in read-only mode.')} />
      </Screen>
    );
  }
  return (
    <ListPage
      title={t('Banks')}
      subtitle={String}
      of={banks}
      renderCard={(bank) => (
        <BankCard
          bank={bank}
          onPress={() =>
            navigation.navigate('BankOperations', { bankid: bank.id, name: bank.name, editable: bank.editable })
          }
        />
      )}
      empty={<Empty glyph={BANK_SIGN.glyph} title={t('No bank.')} />}
    />
  );
}

function BankCard({ bank, onPress }: { bank: BankAccount; onPress: () => void }) {
  const { name, rib, manager, phone } = bank;
  return (
    <RecordCard title={name} subtitle={rib && `RIB · ${rib}`} sign={BANK_SIGN} onPress={onPress}>
      {manager ? <CardText lines={1}>{[manager, phone].filter(Boolean).join(' · ')}</CardText> : null}
    </RecordCard>
  );
}
