/** npm run dev: the application with live reload, talking to the demo server. */
import { spawn } from 'node:child_process';
import { bin, demoSettings, demoPort, install, makeEmbeddedPages, quiet, realServer, root } from './lib.mjs';

const port = await demoPort();
await install();
demoSettings();
await makeEmbeddedPages();
/**
 * Both children get these settings; the application talks to realServer where there is one, else
 * to the demo server on this port.
 */
const env = {
  ...process.env,
  ...quiet,
  EXPO_PUBLIC_MAIN_SERVER: realServer ?? `http://localhost:${port}`,
};
console.log('Open the address that Metro waits on; the other one is the demo server by itself.');
const children = [
  spawn(bin('tsx'), ['watch', '--clear-screen=false', 'demo_server/main.ts'], { cwd: root, stdio: 'inherit', env }),
  spawn(bin('expo'), ['start', '--web'], { cwd: root, stdio: 'inherit', env }),
];
/**
 * When either child ends, the other is killed and this process exits. A signal just kills the
 * children, whose closing then ends this process.
 */
const stop = () => children.forEach((child) => child.kill());
for (const child of children) child.on('close', () => (stop(), process.exit()));
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, stop);
