import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { useWrite } from '@/core/state/write';
import { Icon } from '@/core/theme/icon';
import { useLeftBehind } from '@/guard/shared/left_behind';
import { Button, Card, FormField, SectionTitle, TONES } from '@/kit';
import { LogoutButton } from '@/kit/menu/logout_button';
import { useUnsentMessages } from '@/messaging/shared/unsent';

import { changePassword } from './display_settings';

const EMPTY = { old: '', wanted: '', confirmation: '' };
const SHORTEST = 6;

export function SecurityTab() {
  const t = useT();
  const [fields, setFields] = useState(EMPTY);
  const { write, busy } = useWrite();
  const [work, texts] = [useLeftBehind(), useUnsentMessages()];
  const type = (field: keyof typeof EMPTY) => (typed: string) => setFields((last) => ({ ...last, [field]: typed }));

  const handleChangePassword = () => {
    const mistake = mistakeIn(fields);
    if (mistake) return Alert.alert(t('Error'), t(mistake));
    write(() => changePassword(fields.old, fields.wanted, fields.confirmation), {
      refused: 'Old password incorrect',
      done: () => setFields(EMPTY),
      tell: { title: t('Success'), text: t('Password changed') },
    });
  };

  return (
    <>
      <SectionTitle title={t('Change password')} />
      <Card style={styles.form}>
        <FormField
          secure
          label="Old password"
          value={fields.old}
          onChange={type('old')}
          autoComplete="current-password"
        />
        <FormField
          secure
          label="New password"
          value={fields.wanted}
          onChange={type('wanted')}
          autoComplete="new-password"
        />
        <FormField
          secure
          label="Confirm"
          value={fields.confirmation}
          onChange={type('confirmation')}
          autoComplete="new-password"
          onSubmit={handleChangePassword}
        />
        <Button title={t('Change password')} loading={busy} onPress={handleChangePassword} />
      </Card>

      <SectionTitle title={t('Session')} />
      <LogoutButton variant="danger" icon={<Icon name="logout" size={16} color={TONES.white} />} left={work ?? texts} />
    </>
  );
}

function mistakeIn({ old, wanted, confirmation }: typeof EMPTY) {
  if (!old || !wanted) return 'Fill in all fields';
  if (wanted !== confirmation) return 'Passwords do not match';
  return wanted.length < SHORTEST ? 'Minimum 6 characters' : undefined;
}

const styles = StyleSheet.create({ form: { gap: 14 } });
