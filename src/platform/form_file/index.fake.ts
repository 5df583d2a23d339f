import type { FormFile } from './types';

export type { FormFile };

/** Tests have no files: the address stands for what lies there. */
export async function appendFile(form: FormData, field: string, { uri, name, type }: FormFile) {
  form.append(field, new Blob([uri], { type }), name);
}
