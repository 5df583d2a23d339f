import { useState } from 'react';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useLoad } from '@/core/state/load';
import { Empty, LoadedView, Screen } from '@/kit';

import { getInvoiceDetail } from '../api/invoices';
import { convertedDocument, newDocument, openedDocument } from './document';
import { DocumentForm } from './document_form';

/** Writes a new document, changes one, or makes one of the other kind from it. */
export function InvoiceEditScreen({ route }: ScreenProps<'InvoiceEdit'>) {
  const t = useT();
  // Another button that was pressed before this screen came would change its parameters below the user.
  const [given] = useState(route.params ?? {});
  const { id = 0, convertFromId = 0, type } = given;
  const source = useLoad(id || convertFromId || null, () => getInvoiceDetail(id || convertFromId));
  if (!id && !convertFromId) return <DocumentForm opened={newDocument(given)} />;
  if (source.data) {
    return <DocumentForm opened={id ? openedDocument(source.data) : convertedDocument(source.data, type)} />;
  }
  // A form with empty fields could be saved over the document.
  return (
    <Screen title={t('Edit invoice')}>
      <LoadedView of={source} withReason empty={<Empty glyph="document1" title={t('Invoice not found.')} />} />
    </Screen>
  );
}
