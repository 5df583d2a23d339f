import { useDemoServer } from '@/core/testing';

import { listSmtpHosts, saveSmtpHost } from './mail_hosts';
import { fixAllOdo, getOdoStatus, listOdoAnomalies } from './odometer';

const server = useDemoServer();

test.each([
  [
    { vehicleId: 'LT 1', gpsTotalDistance: '12.5' },
    { vehicleTag: 'LT 1', gpsDistance: 12.5, status: 'OPEN' },
  ],
  [
    { vehicleTag: 'LT 2', vehicleId: 'x', gpsDistance: 0, gpsTotalDistance: 9 },
    { vehicleTag: 'LT 2', gpsDistance: 0 },
  ],
  [
    { eligibleForAutoFix: 1, healthLevel: '2' },
    { eligibleForAutoFix: true, healthLevel: 2 },
  ],
  [
    { eligibleForAutoFix: '1', healthLevel: 'bad' },
    { eligibleForAutoFix: false, healthLevel: 0 },
  ],
])('an anomaly sent as %j is read as %j', async (row, expected) => {
  server.reply('OdoHealthCheck', { rows: [row] });
  expect(await listOdoAnomalies()).toMatchObject([expected]);
});

test('counts that do not come with a success are none', async () => {
  server.reply('OdoHealthCheck', { totalVehicles: 12 });
  expect(await getOdoStatus()).toBeNull();
});

test('rebuilding all is tried out unless it is meant, and a refusal is not "none"', async () => {
  await server.signIn();
  await fixAllOdo();
  expect(server.asked('OdoHealthCheck')).toMatchObject([{ params: { dryRun: 'true' } }]);
  server.reply('OdoHealthCheck', { success: false, msg: 'The check is running' });
  await expect(fixAllOdo(false)).rejects.toThrow('The check is running');
});

test('a mail host’s log comes in lines, and its switches go out as a form sends them', async () => {
  server.reply('EmailHostsEdit', { success: true, rows: [{ id: 7, last_log: 'a<br>b<BR />c', active: 1 }] });
  const [host] = await listSmtpHosts();
  expect(host).toMatchObject({ last_log: 'a\nb\nc', active: true, modssl: false });
  await saveSmtpHost(host!);
  await saveSmtpHost({ ...host!, id: 0 });
  expect(server.asked('EmailHostsEdit').slice(1)).toMatchObject([
    { params: { task: 'update', id: '7', active: 'on', modssl: '' } },
    { params: { task: 'new', id: '0' } },
  ]);
});
