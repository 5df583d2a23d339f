/*
 * Serves the demonstration over HTTP and WebSocket on one port. Video gets the first look at a
 * request; platform paths and camera data then go to demo.answer, with the faults that concern the
 * connection applied around it. Other paths run through a chain of sources that ends with the web
 * files and a 404. The demo object is the shared state: what /demo/faults changes in it holds for
 * later requests and sockets, and a timer moves it on once the port is open.
 */
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import { resolve } from 'node:path';
import { WebSocketServer } from 'ws';

import { createDemo, PLATFORM_PATHS, selectors, SOCKET_PATHS, UNKNOWN } from './answer';
import { isCameraData } from './answers/camera_servers';
import { chatFile } from './answers/chat_files';
import { FAULT_MODES, faultFor } from './faults';
import { mapFiles } from './map/map_style';
import type { DemoReply, DemoRequest } from './types';
import { videoRoutes } from './video/video';
import { demoPage } from './web/demo_page';
import { allowOrigins, packed, readRequest, send, takesGzip } from './web/http';
import { iconFonts } from './web/icon_fonts';
import { driverPhoto } from './web/portraits';
import { siteFiles } from './web/site';
import { webFiles } from './web/web_files';
import { makeAccounts, SMS_CODE } from './world/accounts';

const port = Number(process.env.PORT || 4100);
const demo = createDemo();
const video = videoRoutes(demo);
const web = webFiles(resolve(process.env.WEB_FOLDER || 'dist/web'));
const SLOW_MS = 5000;
const notFound: DemoReply = { status: 404, body: 'Not found' };

const server = createServer((request, response) => {
  serve(request, response).catch((error: unknown) => {
    console.error(error);
    // With the headers out, the status can't be changed any more, so cutting the connection is the
    // only way left to show the failure.
    if (response.headersSent) response.destroy();
    else send(response, { status: 500, body: 'The demo server failed; its terminal says why' });
  });
});

async function serve(request: IncomingMessage, response: ServerResponse) {
  const url = new URL(request.url ?? '/', `http://${request.headers.host ?? `localhost:${port}`}`);
  allowOrigins(request, response);
  if (request.method === 'OPTIONS') return send(response, { status: 204, body: '' });
  // True means that video has taken over the response, so nothing below may write to it.
  if (video(request, response, url)) return;
  const asked = await readRequest(request, url);
  const gzip = takesGzip(request);
  if (PLATFORM_PATHS.includes(url.pathname) || isCameraData(url.pathname)) {
    const fault = faultFor(demo.faults, asked);
    // This comes before demo.answer, so a dropped call changes nothing, whereas "losing" below
    // breaks off only after the change was carried out.
    if (fault === 'dropping') return void request.socket.destroy();
    if (fault === 'slow') await new Promise((done) => setTimeout(done, SLOW_MS));
    // A stop is sent just ahead of it, on another connection, and must not be overtaken.
    if (asked.params.task === 'play_history') await new Promise((done) => setTimeout(done, 200));
    const reply = demo.answer({ ...asked, origin: url.origin });
    // The body may be a promise. It has to be settled before it is compared with UNKNOWN or sent.
    reply.body = await reply.body;
    if (reply.body === UNKNOWN) {
      const names = selectors(asked.params);
      console.log(names.length ? `No answer for ${names.join(', ')}` : 'No answer for a call that names no part');
    }
    if (fault === 'losing') return breakOff(response);
    return send(response, gzip ? packed(reply) : reply);
  }
  // The first source that returns something wins, so the order decides when two know the same
  // path.
  const reply =
    controls(asked) ??
    driverPhoto(demo.world, url.pathname) ??
    chatFile(demo.world, url.pathname) ??
    mapFiles(url.pathname) ??
    iconFonts(url.pathname) ??
    siteFiles(asked, url.origin);
  if (reply) return send(response, gzip ? packed(reply) : reply);
  send(response, web(url.pathname, gzip) ?? notFound);
}

/** A client that has heard nothing at all would ask again by itself: the connection breaks after the first word. */
function breakOff(response: ServerResponse) {
  // A hundred bytes are promised and one is sent, so the client sees a broken answer instead of a
  // short but complete one.
  response.writeHead(200, { 'Content-Length': 100 });
  response.write('{', () => response.destroy());
}

/** The demonstration's own switches, for trying the application on a bad day. */
function controls({ path, params }: DemoRequest): DemoReply | undefined {
  if (path === '/demo') return demoPage(makeAccounts(), SMS_CODE, FAULT_MODES, process.env.EXPO_PUBLIC_SECURITY_CODE);
  if (path === '/demo/push') {
    demo.push(params.line ?? '');
    return { status: 200, body: { pushed: params.line ?? '' } };
  }
  if (path !== '/demo/faults') return undefined;
  const mode = FAULT_MODES.find((one) => one === params.mode);
  if (params.mode && !mode) return { status: 400, body: `mode is one of ${FAULT_MODES.join(', ')}` };
  // With a call, only that call's fate changes: mode=losing&call=SendSMS leaves the rest alone.
  // Without one, the general mode is set and all single calls are forgotten, so mode=ok resets
  // everything. Without a mode nothing changes and the present state is reported.
  if (mode && params.call) demo.faults.calls[params.call] = mode;
  else if (mode) Object.assign(demo.faults, { mode, calls: {} });
  // Sockets already open are cut here; the upgrade handler turns away new ones for as long as the
  // mode lasts.
  if (mode === 'dropping' && !params.call) for (const socket of sockets.clients) socket.terminate();
  return { status: 200, body: demo.faults };
}

const sockets = new WebSocketServer({ noServer: true });
server.on('upgrade', (request, socket, head) => {
  // Compared by its beginning, because the URL may carry a query after the path.
  const known = SOCKET_PATHS.some((path) => request.url?.startsWith(path));
  if (!known || demo.faults.mode === 'dropping') return void socket.destroy();
  sockets.handleUpgrade(request, socket, head, (client) => {
    const line = demo.connect(
      (text) => client.send(text),
      () => client.close(),
      request.url,
    );
    client.on('message', (data) => line.receive(String(data)));
    client.on('close', () => line.left());
    // An 'error' event without a listener would end the whole process. Terminating leads to
    // 'close', which tells the demo that the line is gone.
    client.on('error', () => client.terminate());
  });
});

server.on('error', (error: NodeJS.ErrnoException) => {
  const taken = error.code === 'EADDRINUSE';
  console.error(
    taken ? `Port ${port} is taken. Stop what uses it, or choose another one: PORT=${port + 1}` : error.message,
  );
  process.exit(1);
});

server.listen(port, () => {
  // Started only once the port is open, one step each second.
  setInterval(() => demo.advance(), 1000);
  demo.prepare();
  console.log(`http://localhost:${port}  sign in as "demo" with the password "demo" (more accounts: /demo)`);
});
