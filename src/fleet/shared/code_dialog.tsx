import { config } from '@/config';
import { Alert } from '@/core/dialogs/alerts';
import { fill, useSmallT, useT, type TextKey } from '@/core/i18n';
import { Look, TextDialog, TONES } from '@/kit';

const CODE_LENGTH = 16;

/** Whether the typed code lets an engine be cut. Where a deployment has set no proper code, none does. */
export function isSecurityCode(typed: string) {
  return config.securityCode.length === CODE_LENGTH && typed === config.securityCode;
}

const DANGER = { accent: TONES.red };

interface CodeDialogProps {
  /** What the code is asked for. */
  action: TextKey;
  onClose: () => void;
  onUnlock: () => void;
}

/** Asks for the security code. Only its buttons close it: a slip of the finger must not look like a refusal. */
export function CodeDialog({ action, onClose, onUnlock }: CodeDialogProps) {
  const t = useT();
  const small = useSmallT();
  const handleSecretCodeSubmit = (typed: string) => {
    if (isSecurityCode(typed)) onUnlock();
    else Alert.alert(t('Incorrect code'), t('The security code is invalid'));
  };
  return (
    <Look value={DANGER}>
      <TextDialog
        secret
        optional
        glyph="lock"
        title={t('Security code')}
        text={fill(t('Enter the security code for {0}'), small(action))}
        placeholder={t('Secret code')}
        accept={t('Validate¦confirm the code')}
        onAccept={handleSecretCodeSubmit}
        onClose={onClose}
      />
    </Look>
  );
}
