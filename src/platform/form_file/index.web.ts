/*
 * Reads the file into memory first, then appends it under the caller's name and media type.
 */
import type { FormFile } from './types';

export type { FormFile };

export async function appendFile(form: FormData, field: string, { uri, name, type }: FormFile) {
  const content = await (await fetch(uri)).blob();
  form.append(field, new Blob([content], { type }), name);
}
