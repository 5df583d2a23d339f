/**
 * npm start: installs what is missing, builds the application and serves it together with the demo server, or alone if it
 * was built for another one.
 */
import { spawn } from 'node:child_process';
import { bin, buildWeb, demoPort, install, realServer, root, webFolder } from './lib.mjs';

const port = await demoPort();
await install();
await buildWeb();
const server = spawn(bin('tsx'), [realServer ? 'tools/serve_web.ts' : 'demo_server/main.ts'], {
  cwd: root,
  stdio: 'inherit',
  env: { ...process.env, PORT: String(port), WEB_FOLDER: webFolder },
});
server.on('close', (code) => process.exit(code ?? 0));
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => server.kill(signal));
