/*
 * Shows the refill scripts as a searchable list with three counts above it, and opens an editor to
 * add or change one. useRecords loads the rows, tracks which one is being edited and runs the
 * delete. Its state feeds the page, the cards and the editor, so all three work from the same
 * list. The right to administer decides whether cards can be pressed or deleted and whether a
 * script can be added.
 */
import { useT } from '@/core/i18n';
import { useMayAdminister } from '@/core/session/rights';
import { Empty, ListPage, TONES, useRecords } from '@/kit';
import { screenFav } from '@/kit/menu/favourites';

import {
  scriptAllowsBoost,
  scriptAllowsStream,
  deleteAirtimeScript,
  listAirtimeScripts,
} from '../../api/airtime/scripts';
import { AIRTIME } from '../../kit';
import { SCRIPT_GLYPH } from '../look';
import { ScriptCard } from './script_card';
import { ScriptEditor } from './script_editor';

const FAVOURITE = screenFav('AirtimeScripts', { label: 'Refill scripts', glyph: SCRIPT_GLYPH, color: AIRTIME.accent });
/**
 * Used twice: translated for a delete that left the script listed, and as the text for a refusal.
 */
const IN_USE = 'This script is still assigned to vehicles.';

/** How the SIM cards of each carrier are topped up. */
export function AirtimeScriptsScreen() {
  const t = useT();
  const title = t('Airtime');
  const mayEdit = useMayAdminister();
  const { loaded, editing, add, presses, askToDelete } = useRecords({
    title,
    question: t('Delete'),
    list: listAirtimeScripts,
    remove: deleteAirtimeScript,
    called: ({ script_name }) => script_name,
    asks: (name) => `${name} — ${t('Delete this script?')}`,
    // deleteAirtimeScript resolves to true when the script is still listed afterwards, so true
    // means kept, not removed.
    whyKept: (isKept) => (isKept ? { title, text: t(IN_USE) } : undefined),
    failure: { refused: IN_USE },
  });
  // Without data the counts are 0 and the editor has no boost scripts to offer.
  const scripts = loaded.data ?? [];

  return (
    <ListPage
      title={t('Refill scripts')}
      favourite={FAVOURITE}
      figures={[
        { label: 'Scripts', value: scripts.length, color: AIRTIME.accent },
        { label: 'Streaming', value: scripts.filter(scriptAllowsStream).length, color: TONES.blue },
        { label: 'Video boost', value: scripts.filter(scriptAllowsBoost).length, color: TONES.darkGreen },
      ]}
      of={loaded}
      placeholder={t('Search a script...')}
      searched={({ script_name, carrier_code }) => [script_name, carrier_code]}
      renderCard={(script) => (
        <ScriptCard
          script={script}
          onPress={mayEdit ? presses(script).onPress : undefined}
          onDelete={mayEdit ? () => askToDelete(script) : undefined}
        />
      )}
      empty={
        <Empty
          glyph={SCRIPT_GLYPH}
          title={t('No script')}
          subtitle={t('Create a script to define how SIMs are topped up.')}
        />
      }
      onAdd={mayEdit ? add : undefined}
    >
      {editing && <ScriptEditor editing={editing} scripts={scripts} />}
    </ListPage>
  );
}
