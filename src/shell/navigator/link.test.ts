import { readLink } from './link';

test.each([
  ['CentralLock', '{"vindex":101,"tag":"LT 106 BV"}', { vindex: 101 }],
  ['CentralLock', '{"vindex":"101","tag":{"a":1},"__proto__":{"id":3},"constructor":1}', { vindex: 101 }],
  ['CentralLock', '{"vindex":"101,106","id":true,"gid":[4],"bankid":1.5,"userid":"0x65"}', {}],
  ['CentralLock', '[101]', {}],
  ['VehicleCamera', '{"vindex":101,"imei":"860000000000106"}', { vindex: 101 }],
  ['Placeholder', '{"title":"Call us","color":"#ff0000"}', {}],
  ['PhoneVerification', '{"mandatory":true}', {}],
  ['InvoiceDetail', '{"id":7,"paid":1,"valid":1,"canEdit":true,"screen":"Map","params":{"id":1}}', { id: 7 }],
  [
    'TracePlayback',
    '{"date1":"2026-03-01","date2":"2026-02-30","time1":"08:00","time2":"Call us","tripIndex":0}',
    { date1: '2026-03-01', time1: '08:00', tripIndex: 0 },
  ],
  [
    'MainTabs',
    '{"screen":"Alerts","state":{},"params":{"fromNotif":true,"vindex":101,"tag":"Other","params":{"tag":"Other"}}}',
    { screen: 'Alerts', params: { fromNotif: true, vindex: 101 } },
  ],
])('a link to %s with %s gives %j', (route, params, read) => {
  expect(readLink(route, JSON.parse(params))).toStrictEqual(read);
});
