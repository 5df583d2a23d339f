/*
 * Shows Android's own date or time dialog and turns its three callbacks into one promise: a choice
 * resolves to the date, a dismissal to undefined, and an error rejects. The colour scheme is
 * switched only for as long as the dialog stands.
 */
import { DateTimePickerAndroid } from '@react-native-community/datetimepicker';
import { Appearance } from 'react-native';

import type { DateTimePicker } from './types';

export const dateTimePicker: DateTimePicker = {
  ask: ({ mode, value, earliest, latest, dark, texts }) =>
    new Promise((answer, fail) => {
      // The system draws the picker in its own scheme, which may be another than the application's.
      const scheme = dark ? 'dark' : 'light';
      const differs = Appearance.getColorScheme() !== scheme;
      if (differs) {
        Appearance.setColorScheme(scheme);
      }
      // Each ending calls this before it settles the promise, or the whole application would stay
      // in the scheme that was set for the dialog.
      const leave = () => {
        if (differs) {
          Appearance.setColorScheme('unspecified');
        }
      };
      DateTimePickerAndroid.open({
        mode,
        value,
        is24Hour: true,
        minimumDate: earliest,
        maximumDate: latest,
        positiveButton: { label: texts.accept },
        negativeButton: { label: texts.dismiss },
        onValueChange: (_event, chosen) => {
          leave();
          answer(chosen);
        },
        onDismiss: () => {
          leave();
          answer(undefined);
        },
        onError: (failure) => {
          leave();
          fail(failure);
        },
      });
    }),
};
