import { element, everySecond, openCamera, post, textOf } from '../shared/page';

openCamera('environment').then(
  () => {
    element('dot').hidden = false;
    everySecond((now) => (element('line').textContent = `BLACKBOX ${now}`));
    post({ type: 'ready' });
  },
  (error: unknown) => post({ type: 'error', msg: textOf(error) }),
);
