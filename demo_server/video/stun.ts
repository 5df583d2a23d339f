import { createSocket } from 'node:dgram';

const REQUEST = 0x0001;
const REPLY = 0x0101;
const ADDRESS = 0x0020;
const COOKIE = 0x2112a442;

/**
 * Tells whoever asks its own address. Without such a server on this machine a browser would look for one in the internet,
 * and wait seconds for it where there is none. Gives the port that it listens on.
 */
export function startStun(): Promise<number> {
  const socket = createSocket('udp4');
  socket.on('message', (message, { address, port }) => {
    if (message.length < 20 || message.readUInt16BE(0) !== REQUEST) return;
    const reply = Buffer.alloc(32);
    reply.writeUInt16BE(REPLY, 0);
    reply.writeUInt16BE(12, 2);
    message.copy(reply, 4, 4, 20);
    reply.writeUInt16BE(ADDRESS, 20);
    reply.writeUInt16BE(8, 22);
    reply.writeUInt16BE(1, 24);
    reply.writeUInt16BE(port ^ (COOKIE >>> 16), 26);
    const digits = address.split('.').reduce((value, part) => value * 256 + Number(part), 0);
    reply.writeUInt32BE((digits ^ COOKIE) >>> 0, 28);
    socket.send(reply, port, address);
  });
  return new Promise((done, failed) => {
    socket.on('error', failed);
    socket.bind(0, () => done(socket.address().port));
  });
}
