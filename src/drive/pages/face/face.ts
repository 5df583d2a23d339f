import { loadLibrary, onCommand, openCamera, post, textOf, video } from '../shared/page';

import type * as FaceApi from '@vladmandic/face-api';

import { preferWebAssembly, type Tensors } from '../shared/tensors';
import { MEAN_FACE } from './mean_face';

declare const faceapi: typeof FaceApi;

const MODELS = 'face_api';

/** What the library looks at: one frame. */
const frame = document.createElement('canvas');
frame.width = 320;
frame.height = 240;

async function loadModels() {
  await loadLibrary('face_api/face-api.js');
  await preferWebAssembly(faceapi.tf as unknown as Tensors);
  const { tinyFaceDetector, faceLandmark68Net, faceRecognitionNet } = faceapi.nets;
  await Promise.all([tinyFaceDetector, faceLandmark68Net, faceRecognitionNet].map((net) => net.loadFromUri(MODELS)));
  // The first use of each takes seconds on a phone, longer than the application waits for an answer.
  await faceapi.detectSingleFace(frame, finder());
  await faceLandmark68Net.detectLandmarks(frame);
  await faceRecognitionNet.computeFaceDescriptor(frame);
}

const finder = () => new faceapi.TinyFaceDetectorOptions({ inputSize: 224, scoreThreshold: 0.5 });

/** Who is before the camera now, as the direction in which the face differs from most. */
async function extract() {
  if (video.readyState < video.HAVE_CURRENT_DATA) return { type: 'error', msg: 'video_not_ready' };
  frame.getContext('2d')?.drawImage(video, 0, 0, frame.width, frame.height);
  const face = await faceapi.detectSingleFace(frame, finder()).withFaceLandmarks().withFaceDescriptor();
  if (!face) return { type: 'no_face' };
  return { type: 'embedding', data: Array.from(face.descriptor, (value, index) => value - (MEAN_FACE[index] ?? 0)) };
}

const ready = Promise.all([loadModels(), openCamera('user')]);
let isReady = false;
ready.then(
  () => {
    isReady = true;
    post({ type: 'ready' });
  },
  (error: unknown) => post({ type: 'error', msg: textOf(error) }),
);

/** One at a time: the next one's picture would take the place of the one that is still looked at. */
let last = Promise.resolve();

/** Each answer carries the number of its request, so that a late one is never taken for another's. */
onCommand(({ action, id }) => {
  if (action !== 'extract') return;
  const answer = (message: object) => post({ ...message, id });
  const fail = (error: unknown) => answer({ type: 'error', msg: `extract: ${textOf(error)}` });
  if (isReady) last = last.then(extract).then(answer, fail);
  else answer({ type: 'error', msg: 'models_not_ready' });
});
