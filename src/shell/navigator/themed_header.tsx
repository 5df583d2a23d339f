import type { ReactNode } from 'react';

import { ScreenHeader } from '@/kit/frame/screen_header';
import { Text } from '@/kit/look/text';

interface HeaderProps {
  options: { title?: string; headerRight?: (props: { canGoBack: boolean }) => ReactNode };
  navigation: { goBack: () => void };
  /** The page below; a tab has none. */
  back?: object;
}

/**
 * The navigator's `header`, for screens and tabs that do not draw one. Android's own takes neither the kit's height nor
 * its back sign.
 */
export function themedHeader({ options, navigation, back }: HeaderProps) {
  const title = (
    <Text numberOfLines={1} variant="heading" weight="semibold">
      {options.title}
    </Text>
  );
  return (
    <ScreenHeader title={title} onBack={back ? () => navigation.goBack() : null}>
      {options.headerRight?.({ canGoBack: Boolean(back) })}
    </ScreenHeader>
  );
}
