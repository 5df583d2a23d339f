import { createContext, use, useEffect, useState, type ReactNode } from 'react';

import { useT } from '../i18n';
import { onAccountChange } from '../server/credentials';
import { subscribeToAlerts, type AlertOptions } from './alert_requests';
import { Dialog, Veil } from './alert_views';
import { hideToast, showToast, ToastPlace, type ToastOptions } from './toast';

export { Alert, type AlertButton, type AlertOptions } from './alert_requests';

type Look = Pick<AlertOptions, 'title' | 'message' | 'icon' | 'iconColor'>;

interface AppAlert {
  alert: (options: Look & { onOk?: () => void }) => void;
  confirm: (
    options: Look & {
      cancelLabel?: string;
      confirmLabel?: string;
      destructive?: boolean;
      onCancel?: () => void;
      onConfirm?: () => void;
    },
  ) => void;
  custom: (options: AlertOptions) => void;
  /** A short message near the bottom that goes away by itself. */
  toast: (message: string, options?: ToastOptions) => void;
  /** Blocks the screen with a spinner until `hideLoading`. */
  loading: (message?: string) => void;
  hideLoading: () => void;
}

const AppAlertContext = createContext<AppAlert | undefined>(undefined);

interface Shown {
  /** Tells one showing from the next, so that the end of an earlier one never hides a later one. */
  id: number;
  options: AlertOptions;
}

let serial = 0;

/**
 * A new dialog takes the place of a message on screen. It waits behind these:
 * - one that only a button closes: what that does, such as leaving a form that has been stored, would never happen
 * - a question: whoever is about to answer it would answer the new one, and hear of neither
 * - all that waits already
 *
 * Of the last two, one with the same texts still goes, since a double tap asks twice, and so does a `passing` one, since a
 * day's reminders would have to be closed one by one.
 */
function withNext(options: AlertOptions) {
  const stays = ({ options: shown }: Shown, place: number) => {
    const isQuestion = (shown.buttons?.length ?? 0) > 1;
    const isRepeated = shown.title === options.title && shown.message === options.message;
    return shown.dismissible === false || ((isQuestion || place > 0) && !isRepeated && !shown.passing);
  };
  const next = { id: ++serial, options };
  return (open: readonly Shown[]) => [...open.filter(stays), next];
}

export function AppAlertProvider({ children }: { children: ReactNode }) {
  const t = useT();
  const [dialogs, setDialogs] = useState<readonly Shown[]>([]);
  const dialog = dialogs[0];
  const [veil, setVeil] = useState<string>();

  const show = (options: AlertOptions) => setDialogs(withNext(options));
  useEffect(
    () =>
      subscribeToAlerts(
        (options) => setDialogs(withNext(options)),
        (options) => setDialogs((open) => open.filter((shown) => shown.options !== options)),
      ),
    [],
  );
  // What one account was told or asked is not for the next one to read or to answer.
  useEffect(
    () =>
      onAccountChange(() => {
        setDialogs([]);
        setVeil(undefined);
        hideToast();
      }),
    [],
  );
  useEffect(() => hideToast, []);

  const value: AppAlert = {
    alert: ({ onOk, ...look }) =>
      show({ ...look, buttons: [{ text: 'OK', style: 'primary', onPress: onOk }], dismissible: true }),
    confirm: ({ cancelLabel, confirmLabel, destructive, onCancel, onConfirm, ...look }) =>
      show({
        ...look,
        buttons: [
          { text: cancelLabel || t('Cancel'), style: 'cancel', onPress: onCancel },
          { text: confirmLabel || t('Confirm'), style: destructive ? 'destructive' : 'primary', onPress: onConfirm },
        ],
        dismissible: true,
      }),
    custom: show,
    toast: showToast,
    loading: (message) => setVeil(message || t('Please wait…')),
    hideLoading: () => setVeil(undefined),
  };

  return (
    <AppAlertContext value={value}>
      {children}
      <ToastPlace level={0} />
      {veil !== undefined && <Veil message={veil} />}
      {dialog && (
        <Dialog
          key={dialog.id}
          options={dialog.options}
          onClosed={() => setDialogs((open) => open.filter(({ id }) => id !== dialog.id))}
        />
      )}
    </AppAlertContext>
  );
}

export function useAppAlert() {
  const appAlert = use(AppAlertContext);
  if (!appAlert) throw new Error('useAppAlert must be used within <AppAlertProvider>');
  return appAlert;
}
