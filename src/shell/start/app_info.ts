/** Under `name` the root is registered with the platform; `displayName` stands in a browser's title. */
export const appInfo = { name: 'Torvane', displayName: 'Torvane' };
