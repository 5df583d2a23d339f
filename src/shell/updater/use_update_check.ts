/*
 * Gives a component its own updater, redraws it on each change of state and, unless told
 * otherwise, checks on mount.
 */
import { useEffect, useState } from 'react';

import { useStore } from '@/core/state/store';

import type { PromptLang } from './update_manifest';
import { Updater } from './updater';

export function useUpdateCheck({ lang = 'fr', autoCheckOnMount = true }: UpdateCheckOptions = {}) {
  const [updater] = useState(() => new Updater());
  const state = useStore(updater.state);

  useEffect(() => {
    // Forced, so it passes over the six hours between checks, which the returned check respects by
    // default.
    if (autoCheckOnMount) void updater.check(true, lang);
  }, [updater, lang, autoCheckOnMount]);

  return {
    ...state,
    check: (force = false) => updater.check(force, lang),
    install: () => updater.install(),
    dismiss: () => updater.dismiss(),
  };
}

interface UpdateCheckOptions {
  lang?: PromptLang;
  autoCheckOnMount?: boolean;
}
