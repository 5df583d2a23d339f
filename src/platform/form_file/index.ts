import type { FormFile } from './types';

export type { FormFile };

/** The phone reads the file itself while it sends the form. */
export async function appendFile(form: FormData, field: string, { uri, name, type }: FormFile) {
  const address = /^\w+:/.test(uri) ? uri : `file://${uri}`;
  form.append(field, { uri: address, name, type } as unknown as Blob);
}
