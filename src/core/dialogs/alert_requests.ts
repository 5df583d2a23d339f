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
}

type Listener = (request: AlertOptions) => void;

let listener: Listener | undefined;
const waiting: AlertOptions[] = [];
onAccountChange(() => waiting.splice(0));

/** Hands a dialog to whoever shows them; while nobody does, it waits. */
export function requestAlert(request: AlertOptions) {
  if (listener) listener(request);
  else waiting.push(request);
}

export function subscribeToAlerts(show: Listener) {
  listener = show;
  for (let request = waiting.shift(); request; request = waiting.shift()) show(request);
  return () => {
    if (listener === show) listener = undefined;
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
