/*
 * Answers for web addresses outside the application itself: small text pages, the update manifest
 * with its packages, and pictures. siteFiles tries them one after another and returns undefined
 * for a path it does not know. The manifest's addresses lead back to the .apk branch here, which
 * builds the package from the name asked for.
 */
import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

import type { DemoReply, DemoRequest } from '../types';
import { androidPackage } from './package_file';
import { picture } from './pictures';

const page = (title: string, text: string) => `<!doctype html>
<html lang="en"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>${title}</title>
<body style="font:17px/1.5 system-ui;max-width:34em;margin:3em auto;padding:0 1em;color:#1f2937">
<h1>${title}</h1><p>${text}</p></body></html>`;

/**
 * Serves as the padding inside the package and as the size in the manifest; the padding is stored
 * uncompressed, so the download really is about this long.
 */
const PACKAGE_SIZE = 262_144;

/** What the maker's own sites offer beside the platform: pictures, the update, the renewal page. */
export function siteFiles({ path, params }: DemoRequest, origin: string): DemoReply | undefined {
  if (path === '/renew')
    return html(
      page('Renew a subscription', 'This is the demonstration: nothing is charged and nothing is ordered here.'),
    );
  if (path === '/beta/manifest.json')
    return { status: 200, headers: { 'Cache-Control': 'no-store' }, body: manifest(origin) };
  const offered = /^\/beta\/([\w.-]+)\.apk$/.exec(path)?.[1];
  if (offered) {
    const body = androidPackage(offered, PACKAGE_SIZE);
    return { status: 200, type: 'application/vnd.android.package-archive', body };
  }
  if (path === '/beta/' || path.startsWith('/pages/'))
    return html(page('Demonstration page', 'In a real deployment, a page of the maker’s site opens here.'));
  const drawn = /^\/pictures\/home\/([\w-]+\.jpg)$/.exec(path)?.[1];
  const file = drawn && join(__dirname, 'home_pictures', drawn);
  // When no such file exists, the path still fits the pattern below and a picture is drawn
  // instead.
  if (file && existsSync(file)) {
    return { status: 200, type: 'image/jpeg', headers: { 'Cache-Control': 'max-age=3600' }, body: readFileSync(file) };
  }
  if (/^\/(static|pictures|mpoints)\/.+\.(jpe?g|png|webp)$/i.test(path)) {
    // A missing, zero or unreadable width becomes 960, and 5000 becomes 1280.
    const width = Math.min(Math.max(Number(params.width) || 960, 32), 1280);
    // Keeps what stands between the last slash and the first dot after it.
    const name = path.replace(/^.*\//, '').replace(/\..*$/, '');
    return { status: 200, type: 'image/png', headers: { 'Cache-Control': 'max-age=3600' }, body: picture(name, width) };
  }
  return undefined;
}

const html = (body: string): DemoReply => ({ status: 200, type: 'text/html; charset=utf-8', body });

/** Offers nothing newer unless DEMO_UPDATE names a version code, so that the prompt comes only to who wants to see it. */
function manifest(origin: string) {
  // DEMO_UPDATE=7 offers version 1.0.7; unset or unreadable, it gives 1.
  const versionCode = Number(process.env.DEMO_UPDATE) || 1;
  const app = (name: string) => ({
    versionName: `1.0.${versionCode}`,
    versionCode,
    size: PACKAGE_SIZE,
    url: `${origin}/beta/${name}.apk`,
    releaseDate: '2026-01-15',
    releaseNotes: { fr: 'Version de démonstration.', en: 'Demonstration version.' },
  });
  return { apps: Object.fromEntries(PACKAGES.map((name) => [name, app(name)])) };
}

const PACKAGES = ['com.torvane.fleet', 'com.torvane.patrova'];
