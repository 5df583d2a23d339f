import { onAccountChange } from '../server/credentials';

export interface AlertButton {
  text: string;
  style?: 'primary' | 'cancel' | 'destructive';
  onPress?: () => void;
}

export interface AlertOptions {
  title?: string;
  message?: string;
  /** An emoji or a character in a circle above the title. */
  icon?: string;
  /** A hash sign and six digits. */
  iconColor?: string;
  buttons?: readonly AlertButton[];
  /** Unless false, a tap outside the dialog and the back button close it. */
  dismissible?: boolean;
  /** Its buttons are no answer that anything waits for: the next dialog may take its place. */
  passing?: boolean;
}

type Taker = (request: AlertOptions) => void;

let listener: { show: Taker; withdraw?: Taker } | undefined;
const waiting: AlertOptions[] = [];
onAccountChange(() => waiting.splice(0));

/** Hands a dialog to whoever shows them; while nobody does, it waits. */
export function requestAlert(request: AlertOptions) {
  if (listener) listener.show(request);
  else waiting.push(request);
}

/** Takes a question back that has no answer any more, if it still shows. */
export const withdrawAlert = (request: AlertOptions) => listener?.withdraw?.(request);

export function subscribeToAlerts(show: Taker, withdraw?: Taker) {
  listener = { show, withdraw };
  for (let request = waiting.shift(); request; request = waiting.shift()) show(request);
  return () => {
    if (listener?.show === show) listener = undefined;
  };
}

/** The application's own dialog, from anywhere, also from code that is no component. */
export const Alert = {
  alert(
    title: string,
    message?: string,
    buttons?: readonly {
      text: string;
      onPress?: () => void;
      style?: 'default' | 'primary' | 'cancel' | 'destructive';
    }[],
  ) {
    requestAlert({
      title,
      message,
      buttons: buttons?.length
        ? buttons.map(({ text, onPress, style }) => ({
            text,
            onPress,
            style: style === 'cancel' || style === 'destructive' ? style : 'primary',
          }))
        : [{ text: 'OK', style: 'primary' }],
      dismissible: true,
    });
  },
};
