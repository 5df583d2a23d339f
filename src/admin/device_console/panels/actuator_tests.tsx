import { titleOf, useT } from '@/core/i18n';
import { Block } from '@/kit';

import { ACTUATORS } from '../actuators';
import type { DeviceCaps } from '../capabilities';
import { DK } from '../palette';
import type { Actions } from '../use_actions';
import { ActionButton, ActionGroup } from './action_button';

interface ActuatorTestsProps extends Actions {
  vindex: number;
  /** While they aren't known, every button may be tried. */
  capabilities?: DeviceCaps;
}

export function ActuatorTests({ vindex, capabilities, act, busy }: ActuatorTestsProps) {
  const t = useT();
  const lacks = (command: string) => capabilities && !capabilities.commands.some(({ cmd }) => cmd === command);
  return (
    <Block title={t('Actuator tests')} sign={{ glyph: 'flash', color: DK.border }}>
      {ACTUATORS.map(({ title, actions }) => (
        <ActionGroup key={title} title={title}>
          {actions.map(({ glyph, needs, danger, cutsEngine, run, ...called }) => {
            const name = titleOf(t, called);
            return (
              <ActionButton
                key={name}
                title={name}
                glyph={glyph}
                danger={danger !== undefined || cutsEngine}
                busy={busy === name}
                disabled={needs !== undefined && lacks(needs)}
                onPress={() => act(name, () => run(vindex), { danger: danger && t(danger), cutsEngine })}
              />
            );
          })}
        </ActionGroup>
      ))}
    </Block>
  );
}
