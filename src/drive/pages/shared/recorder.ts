import { clipOf, headOf } from './webm';

/**
 * Start a recorder with it. A film that comes in one piece begins with another kind of head, which `clipOf` doesn't read.
 */
export const PIECE_MS = 1000;

/** Films what the camera sees as WebM with VP8, the one format that every web view records. */
export function recorderOf(stream: MediaStream, bitsPerSecond: number) {
  const settings = {
    mimeType: 'video/webm;codecs=vp8',
    videoBitsPerSecond: bitsPerSecond,
    // A clip can only begin with a whole picture, and by itself the recorder makes one every 100 frames.
    videoKeyFrameIntervalDuration: 1000,
  };
  return new MediaRecorder(stream, settings);
}

const bytesOf = async (parts: readonly Blob[]) => new Uint8Array(await new Blob([...parts]).arrayBuffer());

/**
 * A clip out of a film's parts, ready to be posted. `opening` are the film's own first parts, which hold what each clip has
 * to begin with.
 */
export async function postedClip(opening: readonly Blob[], parts: readonly Blob[]) {
  const head = headOf(await bytesOf(opening));
  if (!head) throw new Error('There is no picture yet.');
  const clip = new Blob([clipOf(head, await bytesOf(parts))], { type: 'video/webm' });
  return { size: clip.size, data: await dataAddress(clip), mimeType: clip.type };
}

function dataAddress(clip: Blob) {
  return new Promise<string>((done, fail) => {
    const reader = new FileReader();
    reader.onload = () => done(String(reader.result));
    reader.onerror = () => fail(reader.error ?? new Error('The clip could not be read.'));
    reader.readAsDataURL(clip);
  });
}
