import type { RouteEntry } from '@/core/navigation/route_table';

/** Apart, so that the sign-in page does not wait for the code that leads to 170 screens. */
export const userPages: RouteEntry = {
  async load() {
    const { recallGuard, UserPages } = await import('./user_pages');
    await recallGuard();
    return UserPages;
  },
};
