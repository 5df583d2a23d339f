/** Serves the built application alone, for a look at it before its files go onto a web server. */
import { createServer } from 'node:http';

import { send, takesGzip } from '../demo_server/web/http';
import { webFiles } from '../demo_server/web/web_files';
import { webFolder } from './lib.mjs';

const port = Number(process.env.PORT);
const files = webFiles(webFolder);

createServer((request, response) => {
  const { pathname } = new URL(request.url ?? '/', 'http://localhost');
  send(response, files(pathname, takesGzip(request)) ?? { status: 404, body: 'Not found' });
}).listen(port, () => {
  console.log(`http://localhost:${port}  the application for ${process.env.EXPO_PUBLIC_MAIN_SERVER}`);
  console.log('For a web server of your own, its files lie in dist/web.');
});
