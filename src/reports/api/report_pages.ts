import { api } from '@/core/server/http';

/** The service escapes some letters twice, so that they are still escaped once its JSON is read. */
export function decodeUnicodeEscapes(html: string): string {
  return html.replace(/\\u([0-9a-fA-F]{4})/g, (_, digits: string) => String.fromCharCode(Number.parseInt(digits, 16)));
}

/**
 * These addresses are fetched with the session, so the path itself must be that of the images: a page could otherwise
 * have any command carried out by ending it in "&x=servlets/image?1".
 */
const IMAGE_SOURCE = /src="((?:https?:\/\/[^/"?#\\]+\/(?:(?!Helper\b)[\w.-]+\/)*|\/?)servlets\/image\?[^"]+)"/gi;

/** Puts a page's images into it, as it has no session to ask for them. One that cannot be had keeps its address. */
export async function inlineReportImages(html: string): Promise<string> {
  if (!html.includes('servlets/image')) return html;
  const addresses = new Set(Array.from(html.matchAll(IMAGE_SOURCE), ([, written = '']) => addressOf(written)));
  const images = new Map(
    await Promise.all([...addresses].map(async (address) => [address, await fetchImageDataUri(address)] as const)),
  );
  return html.replace(IMAGE_SOURCE, (attribute, written: string) => {
    const image = images.get(addressOf(written));
    return image ? `src="${image}"` : attribute;
  });
}

const addressOf = (written: string) => written.replace(/&amp;/g, '&').replace(/^(?=servlets)/i, '/');

async function fetchImageDataUri(address: string): Promise<string | undefined> {
  try {
    const { headers, data } = await api.get(address, { responseType: 'arraybuffer' });
    const type = /^image\/[\w.+-]+/i.exec(headers['content-type'] || 'image/png')?.[0];
    return type && `data:${type};base64,${base64Of(new Uint8Array(data as ArrayBuffer))}`;
  } catch {
    return undefined;
  }
}

/** A call takes only so many arguments. */
const AT_ONCE = 8192;

function base64Of(bytes: Uint8Array) {
  let letters = '';
  for (let from = 0; from < bytes.length; from += AT_ONCE) {
    letters += Reflect.apply(String.fromCharCode, undefined, bytes.subarray(from, from + AT_ONCE));
  }
  return btoa(letters);
}
