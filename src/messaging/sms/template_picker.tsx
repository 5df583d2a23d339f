/*
 * Shows the templates over the compose screen, using the list that it has already loaded, and
 * hands back the pressed one's text.
 */
import { useT } from '@/core/i18n';
import { OverlayScreen } from '@/kit';

import { TemplateList, useTemplateSearch, type Templates } from './templates';

interface TemplatePickerProps {
  templates: Templates;
  /** Given the text of the one that was pressed. */
  onPick: (body: string) => void;
  onClose: () => void;
}

export function TemplatePicker({ templates, onPick, onClose }: TemplatePickerProps) {
  const t = useT();
  const search = useTemplateSearch(templates);
  return (
    <OverlayScreen title={t('Templates')} count={search.found.length} onClose={onClose} scroll={false}>
      <TemplateList
        of={templates}
        search={search}
        onPick={({ body }) => {
          onPick(body);
          // Closes even if `onPick` is still asking whether typed text may be replaced.
          onClose();
        }}
      />
    </OverlayScreen>
  );
}
