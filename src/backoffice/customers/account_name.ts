/** What an account is called, here and in questions about it. */
export const accountName = ({ id, cmpname, name }: { id: number; cmpname?: string; name?: string }) =>
  cmpname || name || `#${id}`;
