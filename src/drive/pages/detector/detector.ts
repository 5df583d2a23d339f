/** Looks at the road about twice a second and says what is there. */
import { element, isFilming, loadLibrary, openCamera, post, textOf, video } from '../shared/page';
import { WASM_FOLDER } from '../shared/tensors';
import { lightColor } from './light_color';
import { MODEL_LEAST, stretched, SURE } from './scores';

interface Found {
  label: string;
  score: number;
  /** Left, top, width and height in the frame. */
  box: readonly [number, number, number, number];
}

interface Detector {
  load(): Promise<void>;
  detect(picture: HTMLCanvasElement): Promise<{ object: readonly Found[]; error: string | null }>;
  models: { stats(): { numLoadedModels: number } };
}

declare const Human: { Human: new (settings: object) => Detector };

const REST_MS = 500;
const OFF = { enabled: false };
const SETTINGS = {
  backend: 'wasm',
  wasmPath: WASM_FOLDER,
  modelBasePath: 'human/',
  cacheModels: false,
  filter: OFF,
  gesture: OFF,
  face: OFF,
  body: OFF,
  hand: OFF,
  segmentation: OFF,
  object: { enabled: true, modelPath: 'centernet.json', maxDetected: 10, minConfidence: MODEL_LEAST, skipTime: 0 },
};

const show = (text: string) => (element('status').textContent = text);
const frame = document.createElement('canvas');
frame.width = 320;
frame.height = 240;
const context = frame.getContext('2d', { willReadFrequently: true })!;

let fps = 0;
let counted = 0;
let countedSince = 0;

/** Analyses of the last second or more. */
function count() {
  counted += 1;
  const now = performance.now();
  if (now - countedSince < 1000) return;
  fps = Math.round((counted * 10_000) / (now - countedSince)) / 10;
  counted = 0;
  countedSince = now;
}

async function look(detector: Detector) {
  context.drawImage(video, 0, 0, frame.width, frame.height);
  const { object, error } = await detector.detect(frame);
  if (error) throw new Error(error);
  count();
  const light = object.find(({ label, score }) => label === 'traffic light' && stretched(score) >= SURE);
  const [left, top, width, height] = light?.box ?? [0, 0, 0, 0];
  const trafficLight = width && height ? lightColor(context.getImageData(left, top, width, height).data) : undefined;
  const detections = object.map(({ label, score, box }) => ({ class: label, score: stretched(score), bbox: box }));
  post({ detections, fps, trafficLight, timestamp: Date.now() });
  show(`${fps}fps ${detections.length} obj`);
}

/** For the driver, in whose language the application says it. */
const NO_MODEL = { error: 'The model could not be loaded.' };

async function start() {
  await openCamera('environment');
  await loadLibrary('human/human.js');
  const detector = new Human.Human(SETTINGS);
  await detector.load();
  // It keeps silent about a model that it could not read.
  if (!detector.models.stats().numLoadedModels) throw new Error(NO_MODEL.error);
  // The first picture shows whether the phone can do it at all. Later ones that fail leave the next.
  countedSince = performance.now();
  await look(detector);
  post({ status: 'model_ready' });
  const again = async () => {
    // The last picture of a camera that is gone is no road.
    if (isFilming()) await look(detector).catch(() => {});
    setTimeout(again, REST_MS);
  };
  setTimeout(again, REST_MS);
}

start().catch((error: unknown) => {
  show(`Error: ${textOf(error)}`);
  post({ error: textOf(error) });
});
