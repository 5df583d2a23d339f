import { useState } from 'react';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { useWrite } from '@/core/state/write';
import { Icon } from '@/core/theme/icon';
import { Button, TextDialog, TONES } from '@/kit';

import { saveReportFavorite } from '../kept/favorites';
import type { Owner } from '../kept/owner';
import type { ReportFormValues } from '../route_params';

interface SaveFavoriteProps {
  reportId: string;
  params: ReportFormValues;
  user: Owner;
  /** The name that is offered at first. */
  offered: string;
}

/** The button that keeps the form as a favourite, and the question for its name. */
export function SaveFavorite({ reportId, params, user, offered }: SaveFavoriteProps) {
  const t = useT();
  const { write, busy } = useWrite();
  const [isAsking, setAsking] = useState(false);
  const [typed, setTyped] = useState(offered);
  const title = t('Reports');

  function save(name: string) {
    if (!name) return Alert.alert(title, t('Please enter a name.'));
    write(() => saveReportFavorite({ reportId, name, params }, user), {
      title,
      done() {
        setAsking(false);
        setTyped('');
      },
      tell: { title, text: t('Favorite saved.') },
    });
  }

  return (
    <>
      <Button
        title={t('Save as favorite')}
        variant="secondary"
        icon={<Icon glyph="star1" size={16} color={TONES.amber} />}
        onPress={() => setAsking(true)}
      />
      {isAsking && (
        <TextDialog
          title={t('Save as favorite')}
          placeholder={t('Favorite name')}
          initial={typed}
          optional
          busy={busy}
          onType={setTyped}
          onAccept={save}
          onClose={() => setAsking(false)}
        />
      )}
    </>
  );
}
