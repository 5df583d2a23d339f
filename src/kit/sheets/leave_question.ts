import { useEffect, useRef } from 'react';

import { requestAlert, withdrawAlert, type AlertOptions } from '@/core/dialogs/alert_requests';
import { useT } from '@/core/i18n';

/**
 * Gives what asks before a form is left that isn't saved yet. While it is `saving` the user had better wait: whatever comes
 * of it finds the form, with all that was typed.
 */
export function useLeaveQuestion(about: string | undefined, saving: boolean) {
  const t = useT();
  const asked = useRef<AlertOptions>(undefined);
  const withdraw = () => {
    if (asked.current) withdrawAlert(asked.current);
    asked.current = undefined;
  };
  // A save that was under way may close the form below the question, whose answer would then close the next screen; or it
  // fails, and what was typed is no longer on its way.
  useEffect(() => withdraw, [saving]);
  return (leave: () => void) => {
    withdraw();
    asked.current = {
      title: t(saving ? 'Still being saved' : 'Leave without saving?'),
      message: [about, saving && t('You are told if it fails.')].filter(Boolean).join('\n\n'),
      buttons: [
        { text: t(saving ? 'Wait' : 'Cancel'), style: 'cancel' },
        { text: t('Leave'), style: 'destructive', onPress: leave },
      ],
    };
    requestAlert(asked.current);
  };
}
