import { useIsFocused } from '@react-navigation/native';
import { useEffect, useRef } from 'react';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { parseTagCamera } from '@/fleet/shared/vehicle_tag';

interface Question {
  title: string;
  text: string;
  /** Of the button that goes on. */
  accept: string;
  danger?: boolean;
  onAccept: () => void;
}

/** Dialogs about one vehicle. They lie over the whole application and outlive the screen that raised them. */
export function useDialogs(tag: string) {
  const t = useT();
  const isFocused = useIsFocused();
  const inSight = useRef(false);
  useEffect(() => {
    inSight.current = isFocused;
    return () => {
      inSight.current = false;
    };
  }, [isFocused]);

  return {
    /** An answer can come when the user looks at another vehicle: then it says which one it is about. */
    tell(title: string, text: string) {
      const { label } = parseTagCamera(tag);
      Alert.alert(title, inSight.current || !label ? text : `${label}\n${text}`);
    },
    /** Nothing is done once another vehicle stands below the question. */
    ask({ title, text, accept, danger, onAccept }: Question) {
      Alert.alert(title, text, [
        { text: t('Cancel'), style: 'cancel' },
        {
          text: accept,
          style: danger ? 'destructive' : 'default',
          onPress: () => {
            if (inSight.current) onAccept();
          },
        },
      ]);
    },
  };
}
