import { loadLibrary, openCamera, post, textOf, video } from '../shared/page';

import type * as FaceMeshLibrary from '@mediapipe/face_mesh';

import { earOf } from './eyes';

/**
 * MediaPipe's mesh: it follows the lids themselves, so that closed eyes measure 0.06 to 0.1. The one of `human`, which the
 * detector page has anyway, would save 10 MB, but gives 0.21 to 0.24 for the same closed eyes (above the threshold) and takes
 * several times as long.
 */
declare const FaceMesh: typeof FaceMeshLibrary.FaceMesh;

const PAUSE_MS = 100;

let frames = 0;
let countedSince = performance.now();
let fps = 0;

function countFrame() {
  frames++;
  const elapsed = performance.now() - countedSince;
  if (elapsed < 1000) return;
  fps = Math.round((frames * 1000) / elapsed);
  frames = 0;
  countedSince += elapsed;
}

async function createMesh() {
  await loadLibrary('face_mesh/face_mesh.js');
  const mesh = new FaceMesh({ locateFile: (file) => `face_mesh/${file}` });
  mesh.setOptions({
    maxNumFaces: 1,
    refineLandmarks: true,
    minDetectionConfidence: 0.5,
    minTrackingConfidence: 0.5,
  });
  // It is only set up with its first picture: where it can't work, that fails here and not after "ready".
  await mesh.send({ image: document.createElement('canvas') });
  mesh.onResults(({ multiFaceLandmarks: [face] }) => {
    countFrame();
    post({ type: 'sample', ear: face ? earOf(face) : 0, hasFace: Boolean(face), fps });
  });
  return mesh;
}

/** Where a file of the library can't be read, only the window hears of it: what was asked for never ends. */
const failed = new Promise<never>((_, fail) =>
  window.addEventListener('error', ({ message }) => fail(new Error(message)), { once: true }),
);

async function start() {
  const [mesh] = await Promise.race([failed, Promise.all([createMesh(), openCamera('user')])]);
  post({ type: 'ready' });

  // One frame at a time: a slow phone looks less often and never falls behind.
  const look = async () => {
    try {
      if (video.readyState >= video.HAVE_CURRENT_DATA) await mesh.send({ image: video });
    } catch (error) {
      post({ type: 'error', msg: `frame: ${textOf(error)}` });
    }
    setTimeout(look, PAUSE_MS);
  };
  void look();
}

start().catch((error: unknown) => post({ type: 'error', msg: textOf(error) }));
