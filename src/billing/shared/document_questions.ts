import type { Translate } from '@/core/i18n';
import type { Question } from '@/core/state/write';
import { MAY_BE_DONE } from '@/kit/records/records';

/** What is told of the document of this number before it is validated, set back or deleted, and without an answer. */
export function documentQuestions(t: Translate, number: string) {
  const named = (question: string) => [number, t(question)].filter(Boolean).join(' — ');
  const asked = (question: Question) => ({ ask: question, unreachable: MAY_BE_DONE });
  return {
    validate: asked({ title: t('Confirmation'), text: named('Confirm validation'), accept: t('Validate') }),
    rollback: asked({
      title: t('Confirmation'),
      text: named('Confirm rollback the validation'),
      accept: t('Rollback validation'),
      danger: true,
    }),
    remove: asked({
      title: t('Delete'),
      text: named('Delete this document? This cannot be undone.'),
      accept: t('Delete'),
      danger: true,
    }),
  };
}
