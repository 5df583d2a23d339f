/*
 * Checks the code digest and the rules by which a scan is matched and judged, against a
 * three-point plan held in memory. Small builders make checkpoints, scans and earlier visits from
 * a number or a time in seconds, so a table row states little more than what it varies. Matching
 * is tested by itself, then as part of the full verdict, and last come the progress count and the
 * server's verdict over the phone's.
 */
import { createHash } from 'node:crypto';

import type { Checkpoint, PatrolVisit, ScanMethod } from '../api/records';
import { codeHash, sha256Hex } from './codes';
import { effectiveConformity, matchCheckpoint, nextExpected, preEvaluate, visitedOk } from './judgement';

/**
 * One character short of an id: the builders append a single digit to reach the 36 characters that
 * a label's pattern demands, so point numbers must stay between 0 and 9.
 */
const ID = 'c0000000-0000-4000-8000-00000000000';
const qr = (at: number) => `PV1:${ID}${at}:0123456789abcdef`;
const checkpoint = (at: number, more: Partial<Checkpoint> = {}): Checkpoint => ({
  id: `${ID}${at}`,
  name: `Point ${at}`,
  kind: 'QR',
  position: at,
  lat: 4,
  lng: 9,
  radius_m: 40,
  task: null,
  code_hash: codeHash('QR', qr(at)),
  ...more,
});
/**
 * The hash is stored in capitals to show that its case does not matter. The tag has position 3 but
 * stands first in the list, so the order cases pass only if checkpoints are sorted by position.
 */
const tag = checkpoint(3, { kind: 'NFC', code_hash: codeHash('NFC', '0A1B2C3D').toUpperCase() });
const checkpoints = [tag, checkpoint(1), checkpoint(2)];
const at = (seconds: number) => new Date(Date.UTC(2026, 0, 5, 22) + seconds * 1000).toISOString();
const scan = (code: string, seconds: number, more = {}) => ({
  method: 'QR' as ScanMethod,
  code,
  device_ts: at(seconds),
  ...more,
});
const visit = (id: string | null, seconds: number, conformity = 'OK'): PatrolVisit => ({
  client_uuid: `${seconds}`,
  checkpoint_id: id,
  method: 'QR',
  device_ts: at(seconds),
  offline: false,
  pre: { conformity, anomalies: conformity === 'OK' ? [] : [conformity] },
});

// Padding adds at least 9 bytes, so 55 bytes still fit into one block of 64 while 56 need a
// second; 119 is the same edge one block later.
test('the digest is the standard one, for every length of the last block and every kind of letter', () => {
  for (const text of ['', 'abc', ...[55, 56, 63, 64, 119, 200].map((length) => 'x'.repeat(length)), 'é€😀'])
    expect(sha256Hex(text)).toBe(createHash('sha256').update(text).digest('hex'));
});

// The changed label ends in E instead of f, so no hash matches and the id inside it decides.
test.each([
  ['a tag with separators, in small letters', 'NFC', '0a:1b:2c:3d', tag.id, false],
  ['a label with blanks around it', 'QR', `  ${qr(1)}\n`, `${ID}1`, false],
  ['a label whose hash has changed', 'QR', qr(2).replace(/.$/, 'E'), `${ID}2`, false],
  ['a label of another patrol', 'QR', qr(9), undefined, true],
  ['any other code', 'QR', 'https://example.com', undefined, false],
  ['the text of a label read as a tag', 'NFC', qr(1), undefined, false],
  ['a place that is confirmed', 'GPS', `${ID}1 `.toUpperCase(), `${ID}1`, false],
])('%s', (_, method, code, id, notInPatrol) => {
  const match = matchCheckpoint(checkpoints, { method: method as ScanMethod, code });
  expect([match.checkpoint?.id, match.notInPatrol]).toEqual([id, notInPatrol]);
});

const plan = { checkpoints, mode: 'ORDERED', min_gap_s: 30 };
/** Metres north of the checkpoint. */
const away = (metres: number) => ({ lat: 4 + metres / 111_194.93, lng: 9, accuracy_m: 10 });

// A radius of 40 m plus an accuracy of 10 m allows 50 m. After a visit at 100 s, a scan at 130 s
// just meets the gap of 30 s.
test.each([
  ['the first in its turn', scan(qr(1), 100), [], []],
  ['the second first', scan(qr(2), 100), [], ['OUT_OF_ORDER']],
  ['in time to the second', scan(qr(2), 130), [visit(`${ID}1`, 100)], []],
  ['a moment too soon after an unknown code', scan(qr(1), 129.999), [visit(null, 100, 'UNKNOWN_CODE')], ['TOO_FAST']],
  ['before the last visit, by a clock that was set back', scan(qr(1), 50), [visit(null, 100, 'UNKNOWN_CODE')], []],
  ['at the edge', scan(qr(1), 100, away(49.9)), [], []],
  ['beyond it', scan(qr(1), 100, away(50.2)), [], ['POSITION_MISMATCH']],
  [
    'again, too far and too soon',
    scan(qr(1), 110, away(90)),
    [visit(`${ID}1`, 100, 'POSITION_MISMATCH')],
    ['DUPLICATE', 'POSITION_MISMATCH', 'TOO_FAST'],
  ],
])('%s', (_, scanned, visits, anomalies) => {
  const { conformity, anomalies: found } = preEvaluate(plan, visits, scanned);
  expect(found).toEqual(anomalies);
  expect(conformity).toBe(anomalies[0] ?? 'OK');
});

test('a skipped checkpoint stays the next one, and the server has the last word', () => {
  const second = visit(`${ID}2`, 100, 'OUT_OF_ORDER');
  expect(nextExpected(checkpoints, [second])?.id).toBe(`${ID}1`);
  // Two visits to one checkpoint count once, and a visit outside the plan adds nothing.
  expect(visitedOk(checkpoints, [second, { ...second, client_uuid: 'b' }, visit('elsewhere', 200)])).toBe(1);
  const refused = { ...second, server: { conformity: 'POSITION_MISMATCH', anomalies: [], status: 'ACCEPTED' } };
  expect(effectiveConformity(refused)).toBe('POSITION_MISMATCH');
  expect(visitedOk(checkpoints, [refused])).toBe(0);
});
