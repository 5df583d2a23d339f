export interface PageSettings {
  url: string;
  muted: boolean;
  hasAudio: boolean;
  dar: string | null;
}

export const isLiveFlv = (url: string) => url.endsWith('.flv');

/** The page that plays an address. The pages are large, so they are read when the first video opens. */
export async function playerPage(settings: PageSettings): Promise<string> {
  const page = isLiveFlv(settings.url)
    ? await import('@/assets/player/flv_page.json')
    : await import('@/assets/player/direct_page.json');
  const values: Record<string, unknown> = {
    "'__URL__'": settings.url,
    __MUTED__: settings.muted,
    __HAS_AUDIO__: settings.hasAudio,
    __DAR__: settings.dar || null,
  };
  // One pass: what is filled in is never searched for markers.
  return page.default.html
    .join('')
    .replace(/'__URL__'|__(?:MUTED|HAS_AUDIO|DAR)__/g, (marker) => inScript(values[marker]));
}

/** A value as a page's script reads it. The address comes from outside, and "</script>" in it would end the script. */
function inScript(value: unknown) {
  return JSON.stringify(value).replace(
    /[<\u2028\u2029]/g,
    (sign) => `\\u${sign.charCodeAt(0).toString(16).padStart(4, '0')}`,
  );
}
