import type { Translate } from '@/core/i18n';

/** What is asked before a document is validated, set back or deleted. */
export const documentQuestions = (t: Translate) => ({
  validate: { title: t('Confirmation'), text: t('Confirm validation'), accept: t('Validate') },
  rollback: {
    title: t('Confirmation'),
    text: t('Confirm rollback the validation'),
    accept: t('Rollback validation'),
    danger: true,
  },
  remove: {
    title: t('Delete'),
    text: t('Delete this document? This cannot be undone.'),
    accept: t('Delete'),
    danger: true,
  },
});
