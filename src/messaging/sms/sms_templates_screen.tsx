/*
 * Lists the saved templates with a search, and opens the compose screen with the text of the one
 * that is pressed. The body travels as `prefillBody`, so leaving it unchanged there raises no
 * question.
 */
import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useLoad } from '@/core/state/load';
import { useReloadOnFocus } from '@/core/state/poll';
import { Screen } from '@/kit';

import { listSmsTemplates } from '../api/sms';
import { TemplateList, useTemplateSearch } from './templates';

/** The account's saved messages; the one that is pressed is written to somebody. */
export function SmsTemplatesScreen({ navigation }: ScreenProps<'SmsTemplates'>) {
  const t = useT();
  const templates = useLoad('templates', listSmsTemplates);
  useReloadOnFocus(templates);
  // Held here rather than in the list, because the title's count needs what was found as well.
  const search = useTemplateSearch(templates);
  return (
    <Screen
      title={t('SMS Templates')}
      count={templates.data && `${search.found.length}/${templates.data.length}`}
      onRefresh={templates.reload}
      refreshing={templates.loading}
      scroll={false}
    >
      <TemplateList
        of={templates}
        search={search}
        onPick={({ body }) => navigation.navigate('SmsCompose', { prefillBody: body })}
      />
    </Screen>
  );
}
