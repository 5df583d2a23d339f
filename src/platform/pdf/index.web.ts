import { intoHead, lifelessPage } from '../web_view/lifeless';
import type { MakePdf } from './types';

const PRINTING = "<script>onload = () => { print(); parent.postMessage('printed', '*'); }</script>";

/** The page is printed out of a frame that reaches neither the application nor its session. No script of its own runs. */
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
    frame.srcdoc = intoHead(lifelessPage(html), PRINTING);
    document.body.append(frame);
  });
