import type { Translate } from '@/core/i18n';
import type { Question } from '@/core/state/write';

/** What is asked before the document of this number is validated, set back or deleted. */
export function documentQuestions(t: Translate, number: string) {
  const named = (question: string) => [number, t(question)].filter(Boolean).join(' — ');
  return {
    validate: { title: t('Confirmation'), text: named('Confirm validation'), accept: t('Validate') },
    rollback: {
      title: t('Confirmation'),
      text: named('Confirm rollback the validation'),
      accept: t('Rollback validation'),
      danger: true,
    },
    remove: {
      title: t('Delete'),
      text: named('Delete this document? This cannot be undone.'),
      accept: t('Delete'),
      danger: true,
    },
  } satisfies Record<string, Question>;
}
