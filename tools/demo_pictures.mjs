/** Makes the pictures of the demonstration's web site from the drawings beside them: phones show no SVG pictures. */
import { readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';
import { chromium as browsers } from 'playwright-core';

import { chromium, root } from './lib.mjs';

const folder = path.join(root, 'demo_server/home_pictures');
const browser = await browsers.launch({ executablePath: await chromium(), args: ['--no-sandbox'] });
const page = await browser.newPage({ viewport: { width: 960, height: 540 } });
for (const name of readdirSync(folder).filter((file) => file.endsWith('.svg'))) {
  const drawing = readFileSync(path.join(folder, name), 'utf8');
  await page.setContent(`<style>body { margin: 0 }</style>${drawing}`);
  await page.screenshot({ path: path.join(folder, name.replace('.svg', '.jpg')), type: 'jpeg', quality: 82 });
}
await browser.close();
