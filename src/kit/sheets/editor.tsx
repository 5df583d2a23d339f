import { BottomTabBarHeightContext } from '@react-navigation/bottom-tabs';
import { HeaderHeightContext } from '@react-navigation/elements';
import { useNavigation, usePreventRemove } from '@react-navigation/native';
import { useEffect, useRef, type ComponentProps, type ReactNode } from 'react';

import { requestAlert, withdrawAlert, type AlertOptions } from '@/core/dialogs/alert_requests';
import { Overlay } from '@/core/dialogs/overlay';
import { useT, type Translate } from '@/core/i18n';

import { SaveBar } from '../buttons/icon_button';
import { Screen } from '../frame/screen';

interface EditorProps {
  title: string;
  subtitle?: string;
  /** Something was typed: the user is asked before it is lost. */
  changed: boolean;
  saving: boolean;
  /** Left out for who may only read. */
  onSave?: () => void;
  /** Of the button that saves; default "Save". Shown as given. */
  saveTitle?: string;
  /** In place of the button that saves. */
  footer?: ReactNode;
  /** What is still missing; it keeps the form from being saved. */
  missing?: string;
  onClose: () => void;
  /** Buttons of the header. */
  actions?: ReactNode;
  /** False for a form that scrolls itself, such as one with a List. */
  scroll?: boolean;
  children: ReactNode;
}

/** A form that fills the window, above the list that it belongs to. It shows for as long as it is drawn. */
export function Editor({ changed, saving, onSave, saveTitle, missing, onClose, footer, ...page }: EditorProps) {
  const t = useT();
  const close = () => {
    // Whatever comes of it must find the form, with all that was typed.
    if (saving) return;
    if (changed) askToLeave(t, page.title, onClose);
    else onClose();
  };
  const saveBar = onSave && (
    <SaveBar title={saveTitle} onPress={onSave} saving={saving} disabled={Boolean(missing)} note={missing} />
  );
  return <OverlayScreen {...page} onClose={close} footer={footer ?? saveBar} />;
}

type OverlayScreenProps = Omit<ComponentProps<typeof Screen>, 'onBack'> & { title: string; onClose: () => void };

/** A screen that fills the window above the one that draws it, for as long as it is drawn. */
export function OverlayScreen({ onClose, ...page }: OverlayScreenProps) {
  return (
    <Overlay label={page.title} animation="slide" onClose={onClose}>
      {/* The bars of the screen below are not around this one. */}
      <BottomTabBarHeightContext value={undefined}>
        <HeaderHeightContext value={0}>
          <Screen {...page} onBack={onClose} />
        </HeaderHeightContext>
      </BottomTabBarHeightContext>
    </Overlay>
  );
}

/**
 * For a form that is a route of its own: the same question, on every way back. What it gives asks it before anything else
 * that drops the form, such as the choice of another record. While the form is `saving` nothing leads away: whatever comes
 * of it must find the form, and the list behind would show the record as it was.
 */
export function useAskBeforeLeaving(changed: boolean, about?: string, saving = false) {
  const t = useT();
  const navigation = useNavigation();
  const asked = useRef<AlertOptions>(undefined);
  const ask = (leave: () => void) => void (asked.current = askToLeave(t, about, leave));
  // A save that was under way may close the form below the question, whose answer would then close the next screen.
  useEffect(() => () => void (asked.current && withdrawAlert(asked.current)), []);
  usePreventRemove(changed || saving, ({ data }) => {
    if (!saving) ask(() => navigation.dispatch(data.action));
  });
  return (leave: () => void) => (changed ? ask(leave) : leave());
}

function askToLeave(t: Translate, about: string | undefined, leave: () => void) {
  const question: AlertOptions = {
    title: t('Leave without saving?'),
    message: about,
    buttons: [
      { text: t('Cancel'), style: 'cancel' },
      { text: t('Leave'), style: 'destructive', onPress: leave },
    ],
  };
  requestAlert(question);
  return question;
}
