import { useState } from 'react';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { MAY_EXIST } from '@/core/server/failure_texts';
import { useDraft } from '@/core/state/forms';
import { useLoad } from '@/core/state/load';
import { changeRecord } from '@/core/state/record_writes';
import { useWrite } from '@/core/state/write';
import { Empty, LoadedView, SaveBar, Screen, useAskBeforeLeaving } from '@/kit';
import { administered } from '@/kit/pages/administered';

import { accountName, getCustomerAccount, saveCustomerAccount, type KnownAccount } from '../../api/customer_accounts';
import { accountOf, draftOf, isCompany } from './account_draft';
import { AccountFields } from './account_fields';
import { accountMaker } from './account_maker';

export const CustomerAccountEditScreen = administered('Customer', CustomerAccountEdit);

/** Opens an account for a new customer, or changes one. */
function CustomerAccountEdit({ route }: ScreenProps<'CustomerAccountEdit'>) {
  const id = route.params?.id;
  return id ? <ExistingAccount id={id} name={route.params?.name} /> : <AccountForm />;
}

/** There is no form before the account was read: saved, an empty one would take its place. */
function ExistingAccount({ id, name }: { id: number; name?: string }) {
  const t = useT();
  const loaded = useLoad(id, () => getCustomerAccount(id));
  if (loaded.data) return <AccountForm opened={loaded.data} />;
  return (
    <Screen title={name || t('Customer')}>
      <LoadedView
        of={loaded}
        withReason
        empty={<Empty title={t('Loading failed')} subtitle={t('It may have been deleted.')} />}
      />
    </Screen>
  );
}

function AccountForm({ opened }: { opened?: KnownAccount }) {
  const t = useT();
  const form = useDraft(opened?.id ?? 0, draftOf(opened));
  const { write, busy } = useWrite();
  const name = opened && accountName(opened);
  const { account, lacking, doubtful } = accountOf(form.values, opened);
  useAskBeforeLeaving(form.changed, name ?? accountName(account), busy);
  const [make] = useState(accountMaker);
  const [sent] = useState(() => new Map<string, unknown[]>());

  const store = async () => {
    if (!opened) return make(account, form.values.password);
    const read = () => getCustomerAccount(opened.id);
    const send = (record: KnownAccount) => saveCustomerAccount(record);
    await changeRecord({ of: opened.id, was: opened, edited: account, read, send, sent });
  };

  const save = () => {
    if (lacking) return Alert.alert(t('Customers'), t(lacking));
    const question = `${t('VAT rate')}: ${doubtful}\n\n${t('Confirm?')}`;
    write(store, {
      title: t('Customers'),
      ask: doubtful ? { title: t('Customers'), text: question, accept: t('Save') } : undefined,
      about: accountName(account),
      refused: 'Failed',
      reasons: { _ACCOUNT_EXISTS_: 'This login is already taken.' },
      unreachable: opened ? undefined : MAY_EXIST,
      done: form.saved,
      back: true,
    });
  };

  return (
    <Screen
      held={busy}
      title={name ?? t('New Account')}
      subtitle={opened && t(isCompany(opened) ? 'Corporate' : 'Personal')}
      footer={<SaveBar saving={busy} onPress={save} />}
    >
      <AccountFields form={form} isNew={!opened} />
    </Screen>
  );
}
