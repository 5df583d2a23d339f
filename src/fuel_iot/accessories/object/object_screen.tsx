/*
 * Shows one accessory, with its summary, current state and capabilities. `useObject` turns the
 * route's parameters into a single `object` that the header and the sections share, so refreshing,
 * the busy flag and removal concern the screen as a whole. The sections are drawn only once the
 * instance is there.
 */
import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { Empty, IconButton, LoadedView, Screen, UI_GLYPHS, useTones } from '@/kit';

import { IotClientLine } from '../../shared/scope_bar';
import { Capabilities } from './capabilities';
import { CurrentState } from './current_state';
import { Summary } from './summary';
import { useObject } from './use_object';

export function IotObjectScreen({ route: { params } }: ScreenProps<'IotObject'>) {
  const t = useT();
  const { error } = useTones();
  const object = useObject(params);
  const { instance, busy } = object;
  // The defaults let the header be drawn before the instance arrives. `simulated` starts as false,
  // so the remove button stays away until the accessory is known to be simulated.
  const { label = '', model = '', tag = '', deviceid = '', simulated = false } = instance.data ?? {};
  // Before the load the title falls back on the route's tag. A missing `userid` becomes NaN, which
  // ends up as undefined just like 0.
  return (
    <Screen
      title={label || model || params.tag || t('Object')}
      subtitle={[tag, deviceid].filter(Boolean).join(' · ')}
      align="start"
      onRefresh={object.reload}
      refreshing={instance.loading}
      bar={<IotClientLine userid={Number(params.userid) || undefined} />}
      actions={
        simulated && (
          <IconButton
            glyph={UI_GLYPHS.del}
            label="Remove the object"
            color={error}
            disabled={busy}
            onPress={object.remove}
          />
        )
      }
    >
      <LoadedView
        of={{ ...instance, reload: object.reload }}
        withReason
        empty={
          <Empty
            title={t('Object not found')}
            subtitle={t(
              'The accessory is no longer in the registry — it may have been removed or the server restarted.',
            )}
          />
        }
      >
        {(found) => (
          <>
            <Summary of={found} />
            <CurrentState instance={found} object={object} />
            <Capabilities instance={found} object={object} />
          </>
        )}
      </LoadedView>
    </Screen>
  );
}
