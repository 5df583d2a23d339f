import type { SendRequest } from './types';

/**
 * No test reaches the network: what is sent without a demo server, or after it has gone, is never answered. A failure
 * would be sent again two seconds later, into another test or after the last one.
 */
export const sendRequest: SendRequest = () => new Promise(() => {});
