import type { ComponentType } from 'react';

import { useT, type TextKey } from '@/core/i18n';
import { mayAdminister } from '@/core/session/rights';
import { useAuth } from '@/core/session/session_context';

import { Empty, Screen } from '..';

/**
 * A screen for those who may administer the platform. Anybody else who gets there, such as by an old favourite, is told
 * so, and nothing is asked of the server. With another account it begins anew.
 */
export function administered<Props extends object>(title: TextKey, Page: ComponentType<Props>) {
  return function Administered(props: Props) {
    const t = useT();
    const { user } = useAuth();
    if (mayAdminister(user)) return <Page key={`${user?.accid}:${user?.subid}`} {...props} />;
    return (
      <Screen title={t(title)} align="start" scroll={false}>
        <Empty title={t('Reserved access')} />
      </Screen>
    );
  };
}
