import { registerCache } from '@/core/state/caches';

import type { ConversationKey } from '../chat/records';

/** What was typed and not yet sent: it is still there when the user comes back to the conversation. */
export const drafts = new Map<ConversationKey, string>();
registerCache(() => drafts.clear());
