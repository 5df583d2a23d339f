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

/** Tells one showing from the next, so that the end of an earlier one never hides a later one. */
let serial = 0;

export function AppAlertProvider({ children }: { children: ReactNode }) {
  const t = useT();
  const [dialog, setDialog] = useState<{ id: number; options: AlertOptions }>();
  const [veil, setVeil] = useState<string>();

  const show = (options: AlertOptions) => setDialog({ id: ++serial, options });
  useEffect(
    () =>
      subscribeToAlerts(
        (options) => setDialog({ id: ++serial, options }),
        (options) => setDialog((now) => (now?.options === options ? undefined : now)),
      ),
    [],
  );
  // What one account was told or asked is not for the next one to read or to answer.
  useEffect(
    () =>
      onAccountChange(() => {
        setDialog(undefined);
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
          onClosed={() => setDialog((now) => (now?.id === dialog.id ? undefined : now))}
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
