import type { MakePdf } from './types';

/** The page prints itself, out of a frame that reaches neither the application nor its session. */
export const makePdf: MakePdf = (html) =>
  new Promise((done) => {
    const frame = document.createElement('iframe');
    frame.sandbox.add('allow-scripts', 'allow-modals');
    frame.style.cssText = 'position:fixed;width:0;height:0;border:0';
    const told = (event: MessageEvent) => {
      if (event.source !== frame.contentWindow) return;
      removeEventListener('message', told);
      frame.remove();
      done(undefined);
    };
    addEventListener('message', told);
    frame.srcdoc = `${html}<script>onload = () => { print(); parent.postMessage('printed', '*'); }</script>`;
    document.body.append(frame);
  });
