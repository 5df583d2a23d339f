/** One accessory of a vehicle: what is known of it, and what can be done to it. */
import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import type { Fields } from '@/core/server/http';
import { useLoad } from '@/core/state/load';
import { removeRecord } from '@/core/state/record_writes';
import { useWrite, type Question, type WriteOptions } from '@/core/state/write';

import {
  invokeAction,
  listAffordances,
  listInstances,
  simEmit,
  simRemove,
  simSetProperty,
  type Affordance,
} from '../../api/accessories';
import type { Written } from '../../api/requests';
import { useScopeKey } from '../../shared/scope_key';

/**
 * Shown for run and emit, where sending twice could carry the command out twice.
 */
const UNSURE = 'The server did not answer, and the command may have been carried out. Check before you send it again.';

export type IotObject = ReturnType<typeof useObject>;

/**
 * Loads the accessory, then what its model can do, and wraps the commands so that they share one
 * write state.
 */
export function useObject({ vindex, key, userid, model }: ScreenProps<'IotObject'>['route']['params']) {
  const t = useT();
  // There is no call for a single accessory, so the vehicle's list is read and searched by key. A
  // vindex that is missing or no number becomes 0, which asks for every vehicle. Null means that
  // the key is not in the list.
  const find = async () => {
    const fitted = await listInstances({ vindex: Number(vindex) || 0, client_userid: userid });
    return fitted.find((one) => one.key === key) ?? null;
  };
  const instance = useLoad(useScopeKey([vindex, key, userid]), find);
  // The loaded model wins over the route's, which serves until then. It is part of the key below,
  // so another model loads its own affordances; without a model the list is empty and no request
  // is made.
  const itsModel = instance.data?.model || model;
  const affordances = useLoad(useScopeKey([itsModel, userid]), async () =>
    itsModel ? listAffordances(itsModel, userid) : [],
  );
  const { write, busy } = useWrite();

  const accessory = { key, client_userid: userid };
  const title = t('IoT Manager');
  // The options are spread last, so a command can replace these defaults. Unless it does, the
  // instance is read again quietly once the write has ended.
  const send = <Result>(work: () => Promise<Result>, options: WriteOptions<Result>) =>
    write(work, {
      title,
      refused: 'Refused',
      about: instance.data?.label || itsModel,
      ended: instance.reloadQuietly,
      ...options,
    });
  const answer = ({ msg }: Written) => ({ title, text: msg || t('Command sent.') });

  return {
    instance,
    affordances,
    busy,
    // Affordances hang on the model, not on the present state, so they are read again only after a
    // failure.
    reload() {
      instance.reload();
      if (affordances.failed) affordances.reload();
    },
    run: (action: Affordance, params: Fields, { ask, back }: { ask?: Question; back?: () => void }) =>
      send(() => invokeAction(accessory, action.id, params), { ask, back, tell: answer, unreachable: UNSURE }),
    // Rules take it for a real one, and may send messages for it.
    emit: (event: Affordance, data: Fields, back: () => void) =>
      send(() => simEmit(accessory, event.id, event.channel, data), { back, tell: answer, unreachable: UNSURE }),
    // Takes neither answer nor UNSURE: setting the same value twice leaves the same value.
    force: (property: string, value: string, back: () => void) =>
      send(() => simSetProperty(accessory, property, value), { back }),
    // Passes find along with the removal, so the list can be asked whether the key is still there.
    remove: () =>
      send(() => removeRecord(() => simRemove(accessory), find), {
        ask: {
          title: t('Remove the object'),
          text: t('Only a simulated accessory can be removed: a real one would come back on the next frame.'),
          accept: t('Remove'),
          danger: true,
        },
        back: true,
      }),
  };
}
