import { BottomTabBarHeightContext } from '@react-navigation/bottom-tabs';
import { HeaderHeightContext } from '@react-navigation/elements';
import { useNavigation, usePreventRemove } from '@react-navigation/native';
import type { ComponentProps, ReactNode } from 'react';

import { Overlay } from '@/core/dialogs/overlay';
import { useOpenForm } from '@/core/state/fresh';

import { SaveBar } from '../buttons/icon_button';
import { Screen } from '../frame/screen';
import { useLeaveQuestion } from './leave_question';

interface EditorProps {
  title: string;
  subtitle?: string;
  /** What is edited, for the question before the form is left; default the subtitle. */
  about?: string;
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
export function Editor({ about, changed, saving, onSave, saveTitle, missing, onClose, footer, ...page }: EditorProps) {
  const ask = useLeaveQuestion(about ?? page.subtitle ?? page.title, saving);
  const close = () => (changed || saving ? ask(onClose) : onClose());
  const saveBar = onSave && (
    <SaveBar title={saveTitle} onPress={onSave} saving={saving} disabled={Boolean(missing)} note={missing} />
  );
  return <OverlayScreen {...page} held={saving} onClose={close} footer={footer ?? saveBar} />;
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
 * that drops the form, such as the choice of another record.
 */
export function useAskBeforeLeaving(changed: boolean, about?: string, saving = false) {
  const navigation = useNavigation();
  const ask = useLeaveQuestion(about, saving);
  useOpenForm();
  usePreventRemove(changed || saving, ({ data }) => ask(() => navigation.dispatch(data.action)));
  return (leave: () => void) => (changed || saving ? ask(leave) : leave());
}
