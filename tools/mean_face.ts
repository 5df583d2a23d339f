/**
 * Writes src/drive/pages/face/mean_face.ts anew: `node --import tsx tools/mean_face.ts`. The faces are those of a picture that
 * comes with `@vladmandic/human`, rows of small portraits: as many men's as women's count, since with a mean of women any two
 * men look alike. The first row is one man again and again; he is left out, as are the two men whom e2e/drive_faces.test.ts
 * takes for strangers.
 */
import { writeFile } from 'node:fs/promises';

import { launchBrowser } from '../e2e/harness';

const PICTURE = '@vladmandic/human/assets/screenshot-facematch.jpg';

/** By row and column, from 0. */
const MEN = '1.4 1.5 1.13 1.15 1.16 2.5 2.6 2.7 3.1 3.4 3.15 4.8 4.11 4.12 5.6 5.9'.split(' ');
const LEFT_OUT = '1.0 1.1 1.2 1.3 1.8 2.0 2.4 2.12 5.5'.split(' ');

/** In the page, where the library and the picture are. Null where no face is found. */
const DESCRIBE = `async (picture, column, row) => {
  const frame = document.createElement('canvas');
  frame.width = 320;
  frame.height = 240;
  const pen = frame.getContext('2d');
  pen.fillStyle = '#777';
  pen.fillRect(0, 0, 320, 240);
  pen.drawImage(picture, 1 + column * 106.5, 284 + row * 112.65, 104, 104, 60, 20, 200, 200);
  const finder = new faceapi.TinyFaceDetectorOptions({ inputSize: 224, scoreThreshold: 0.5 });
  const face = await faceapi.detectSingleFace(frame, finder).withFaceLandmarks().withFaceDescriptor();
  return face ? Array.from(face.descriptor) : null;
}`;

const mean = (lists: number[][]) =>
  lists[0]?.map((_, index) => lists.reduce((sum, list) => sum + (list[index] ?? 0), 0) / lists.length) ?? [];

async function main() {
  const browser = await launchBrowser();
  const page = await browser.newPage();
  await page.route('http://packages.test/**', async (route) => {
    const file = new URL(route.request().url()).pathname.slice(1);
    await route.fulfill(
      file ? { path: `node_modules/${file}` } : { contentType: 'text/html', body: '<!doctype html>' },
    );
  });
  await page.goto('http://packages.test/');
  await page.addScriptTag({ url: '/@vladmandic/face-api/dist/face-api.js' });
  await page.evaluate(`(async () => {
    const { tinyFaceDetector, faceLandmark68Net, faceRecognitionNet } = faceapi.nets;
    for (const net of [tinyFaceDetector, faceLandmark68Net, faceRecognitionNet]) {
      await net.loadFromUri('/@vladmandic/face-api/model');
    }
    window.picture = await faceapi.fetchImage('/${PICTURE}');
  })()`);

  const men: number[][] = [];
  const women: number[][] = [];
  for (let row = 1; row < 6; row++) {
    for (let column = 0; column < 18; column++) {
      const place = `${row}.${column}`;
      if (LEFT_OUT.includes(place)) continue;
      const face = await page.evaluate<number[] | null>(`(${DESCRIBE})(picture, ${column}, ${row})`);
      if (face) (MEN.includes(place) ? men : women).push(face);
    }
  }
  await browser.close();

  const numbers = mean([mean(men), mean(women)]).map((value) => value.toFixed(4));
  await writeFile(
    'src/drive/pages/face/mean_face.ts',
    `/**
 * What the model says of every face, the mean of ${men.length} men and ${women.length} women: without it, any two people point in nearly the
 * same direction (0.8 to 0.96) and everybody would be taken for an enrolled driver. Made by tools/mean_face.ts. Faces that
 * are enrolled were measured with these very numbers: other ones make them unknown.
 */
// prettier-ignore
export const MEAN_FACE = [
${Array.from({ length: 8 }, (_, line) => `  ${numbers.slice(line * 16, line * 16 + 16).join(', ')},`).join('\n')}
];
`,
  );
}

void main();
