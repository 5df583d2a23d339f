/** Whose accessories are listed, and of which vehicle. */
import { useState } from 'react';

import { useT } from '@/core/i18n';
import { useChoices } from '@/core/state/choices';
import type { PickerOption } from '@/kit';

import { listIotVehicles } from '../api/accessories';
import { listIotClients } from '../api/clients';
import { useIotScope } from '../api/scope';
import { useScopeKey } from '../shared/scope_key';

/** One of the signed-in account's clients can be looked at beside the one that all these screens work for, which is 0. */
export function useWhose() {
  const t = useT();
  const scope = useIotScope();
  const [choice, setChoice] = useState({ scope: scope?.id, userid: 0, vindex: 0 });
  // What was chosen beside one client says nothing once the screens work for another.
  const { userid, vindex } = choice.scope === scope?.id ? choice : { userid: 0, vindex: 0 };
  const clients = useChoices(listIotClients);
  const vehicles = useChoices(() => listIotVehicles(userid), useScopeKey(userid));

  const client = clients.options.find((one) => one.userid === userid);
  const vehicle = vehicles.options.find(({ oid }) => oid === vindex);
  const usual = scope?.id ? scope.name || `#${scope.id}` : t('My account');
  return {
    userid,
    vindex,
    account: {
      value: userid,
      name: userid ? client?.client || `#${userid}` : usual,
      options: [
        { value: 0, name: usual },
        ...clients.options
          .filter((one) => one.userid !== scope?.id)
          .map((one) => ({ value: one.userid, name: `${one.client || `#${one.userid}`} (${one.vehicules})` })),
      ],
      choose: (next: number) => setChoice({ scope: scope?.id, userid: next, vindex: 0 }),
      retry: clients.retry,
    },
    vehicle: {
      value: vindex,
      name: vindex ? vehicle?.tag || `#${vindex}` : t('All vehicles'),
      options: [
        { value: 0, label: 'All vehicles' },
        ...vehicles.options.map(({ oid, tag, models }) => ({
          value: oid,
          name: [tag || `#${oid}`, models.join(', ')].filter(Boolean).join(' — '),
        })),
      ] satisfies PickerOption<number>[],
      choose: (next: number) => setChoice({ scope: scope?.id, userid, vindex: next }),
      retry: vehicles.retry,
    },
  };
}
