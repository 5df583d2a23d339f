import type { Browser } from 'playwright-core';

import { launchBrowser, startDemoServer, type DemoServer } from '../e2e/harness';

/** Runs a measurement with a browser and a demo server of its own, and ends the process with it. */
export function inBrowser(measure: (browser: Browser, server: DemoServer) => Promise<void>) {
  const run = async () => {
    const server = await startDemoServer();
    const browser = await launchBrowser();
    try {
      await measure(browser, server);
    } finally {
      await browser.close();
      server.stop();
    }
  };
  run().then(
    () => process.exit(),
    (error: unknown) => {
      console.error(error);
      process.exit(1);
    },
  );
}
