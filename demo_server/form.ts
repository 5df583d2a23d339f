import type { DemoFile } from './types';

/** The form as Node knows it; the phone's own type hides what it holds. */
export interface PartsForm {
  entries(): Iterable<[string, string | File]>;
}

/** The texts and the files of a form of several parts. */
export async function readForm(form: PartsForm) {
  const params: Record<string, string> = {};
  const files: Record<string, DemoFile> = {};
  for (const [name, part] of form.entries())
    if (typeof part === 'string') params[name] = part;
    else files[name] = { name: part.name, type: part.type, content: new Uint8Array(await part.arrayBuffer()) };
  return { params, files };
}
