import { loadLibrary, openCamera, post, textOf } from '../shared/page';

async function start() {
  await openCamera('user');
  await loadLibrary('face_api/face-api.js');
  post({ type: 'ready' });
}

start().catch((error: unknown) => post({ type: 'error', msg: textOf(error) }));
