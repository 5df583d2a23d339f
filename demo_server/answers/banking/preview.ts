/*
 * Answers a preview request with a PDF. The document is sought only on the person's own desk, so
 * somebody else's id gives 404 just like an unknown one.
 */
import type { Answers } from '../../context';
import { WholeReply } from '../../whole_reply';
import { deskOf } from '../invoicing/desk';
import { printPaper } from './paper';

export const previewAnswers: Answers = {
  'plug/InvoicePreview': (context) => {
    const { id, repmode } = context.params;
    const document = deskOf(context).documents.find((one) => one.id === Number(id));
    if (!document) return new WholeReply({ status: 404, body: 'Not found', type: 'text/plain' });
    const body = printPaper(context.world, document, Number(repmode));
    return new WholeReply({ status: 200, type: 'application/pdf', body });
  },
};
