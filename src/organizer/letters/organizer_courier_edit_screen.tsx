import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useLoad } from '@/core/state/load';
import { Empty, LoadedView, Screen } from '@/kit';

import { getCourier } from '../api/letters';
import { LetterForm } from './letter_form';

/** Writes a new letter, or changes the one that it is given. */
export function OrganizerCourierEditScreen({ route }: ScreenProps<'OrganizerCourierEdit'>) {
  const t = useT();
  const id = route.params?.id ?? 0;
  const letter = useLoad(id || null, () => getCourier(id));
  if (!id) return <LetterForm />;
  if (letter.data) return <LetterForm letter={letter.data} />;
  // A form with empty fields could be saved over the letter.
  return (
    <Screen title={t('Edit courier')}>
      <LoadedView
        of={letter}
        withReason
        empty={<Empty glyph="new-message" title={t('Courier not found')} subtitle={t('It may have been deleted.')} />}
      />
    </Screen>
  );
}
