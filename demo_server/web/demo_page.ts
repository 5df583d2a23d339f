/*
 * Builds the demonstration's start page as one HTML string: a table of sign-ins, links into the
 * application's screens, switches for the network's behaviour and the checkpoints' QR codes.
 * demoPage receives the accounts, the SMS code and the modes from its caller, keeps the people
 * whom WHO describes, and writes addresses with parameters through linkTo. The fixed lists hold
 * the link texts together with the values that the screens are opened with. The string is put
 * together anew at each call, so the reminder link carries what reminderLine gives at that moment.
 */
import encodeQR from 'qr';

import { DEMO_CODES, TEMPLATES } from '../../src/guard/demonstration/data';
import { reminderLine } from '../answers/maintenance/seed';
import type { DemoReply } from '../types';
import type { Account } from '../world/accounts';

/**
 * Does two jobs: it gives the last column of the table, and its keys decide who is listed at all.
 * A key must equal the `user` of an account or sub-user exactly; "c.mbarga" signs in like the
 * others but has no row, because the name is missing here. The figures are written by hand and
 * have to follow the accounts: the 60 vehicles of "demo", the 3000 of "large", and the 21 days of
 * "client1", which come from the first entry of DAYS_LEFT.
 */
const WHO: Record<string, string> = {
  demo: 'fleet owner with 60 vehicles',
  assistant: 'sub-user of the owner: two groups, changes nothing',
  dispatcher: 'sub-user of the owner: everything',
  partner: 'partner with 40 client accounts and a thousand customers in its books',
  comptable: 'sub-user of the partner: records payments that name no invoice, writes in the cash desk alone',
  stagiaire: 'sub-user of the partner: no customer at all',
  admin: 'the platform’s operator',
  technicien: 'sub-user of the operator: keeps the catalogues, but only reads manuals and settings',
  guard: 'security guard on patrol',
  public: 'member of the public, without vehicles',
  large: '3000 vehicles, for measuring',
  client1: 'one of the partner’s clients: a ride under way, 21 days of subscription left',
  expired: 'refused: its subscription has ended',
};

/**
 * Each pair is the vehicle's `vindex`, which the VehicleCamera screen receives as its parameter,
 * and the text of the link. Nothing compares the text with the vehicle, so both must be changed
 * together. `as const` keeps number and text apart by their place in the pair.
 */
const CAMERAS = [
  [101, 'four, on a taxi'],
  [110, 'two that take a while'],
  [112, 'channels 1 and 3'],
  [113, 'recording round the clock'],
  [128, 'offline'],
] as const;

/** Accessories of the owner's vehicles. */
const FITTED = [
  ['IotObject', 'a fuel probe', { vindex: 101, key: '101.tank' }],
  ['IotObject', 'relays that take commands', { vindex: 106, key: '106.box' }],
  ['IotObject', 'a simulated thermometer', { vindex: 106, key: '106.sim' }],
] as const;

/** The checkpoints' codes, to be printed or held before a camera; what a tag holds is read from a picture too. */
const labels = () =>
  TEMPLATES.flatMap(({ checkpoints }) => checkpoints)
    .map(({ id, name }) => `<figure>${encodeQR(DEMO_CODES[id]!.code, 'svg')}<figcaption>${name}</figcaption></figure>`)
    .join('');

/**
 * The parameters travel as JSON in a single query value: { vindex: 101 } becomes
 * params=%7B%22vindex%22%3A101%7D. Percent-encoding also turns the JSON's double quotes into %22,
 * which would otherwise end the href attribute. The ampersand is already written as an HTML
 * entity, so the result belongs in markup and not in a redirect or a fetch.
 */
const linkTo = (route: string, params?: object) =>
  `/?route=${route}${params ? `&amp;params=${encodeURIComponent(JSON.stringify(params))}` : ''}`;

/** Who can sign in here, and what else can be tried. */
export function demoPage(
  accounts: Account[],
  smsCode: string,
  modes: readonly string[],
  /** As the application was built with. */
  securityCode?: string,
): DemoReply {
  // Puts each account directly before its own sub-users, which gives the table its order. Both
  // kinds get a `number`, so that one row template serves them; a sub-user's is blank, whatever
  // his own `phone` holds.
  const people = accounts.flatMap((account) => [
    { ...account, number: account.phone },
    ...account.subUsers.map((user) => ({ ...user, number: '' })),
  ]);
  // The filter has to come before the rows are written, since WHO[user] would print "undefined"
  // for somebody without a description. Cells and rows are not closed: an HTML parser ends them
  // itself at the next cell, row or the end of the table.
  const rows = people
    .filter(({ user }) => user in WHO)
    .map(({ user, password, number }) => `<tr><td>${user}<td>${password}<td>${number}<td>${WHO[user]}`);
  // A mode's name is both the query value and the visible text, so it must be fit for an address
  // as it stands. The paragraph that shows these links explains "refusing" and "losing" by name
  // and has to be reworded when those names change.
  const switches = modes.map((mode) => `<a href="/demo/faults?mode=${mode}">${mode}</a>`).join(' · ');
  // A missing or blank security code leaves out its whole sentence. The reminder's text is
  // percent-encoded because it goes into a query value, where a space or an ampersand would cut or
  // change it. Links without parameters open a screen as it is; those with a `vindex` or `key`
  // open it for one vehicle or one accessory.
  const body = `<!doctype html><html lang="en"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>Demonstration</title><style>body{font:16px/1.5 system-ui;max-width:46em;margin:2em auto;padding:0 1em}
td,th{text-align:left;padding:.2em 1em .2em 0}
figure{display:inline-block;width:9em;margin:0 1.5em 1em 0;text-align:center;vertical-align:top}</style><h1>Demonstration</h1>
<table><tr><th>User<th>Password<th>Phone<th>Who${rows.join('')}</table>
<p>Every phone gets the SMS code ${smsCode}.</p>${securityCode ? `<p>Engines are stopped with the security code ${securityCode}.</p>` : ''}<p>The network’s day: ${switches}. “refusing” says no to whatever changes something, a record or a vehicle, “losing” carries it out and loses the answer; neither concerns what only reads. <a href="/demo/faults?mode=losing&amp;call=Payments/apply">A single call</a> can fare otherwise than the rest: it is named by whom it asks and its task.</p>
<p>Cameras of "demo": ${CAMERAS.map(([vindex, what]) => `<a href="${linkTo('VehicleCamera', { vindex })}">${what}</a>`).join(' · ')}. Their tabs lead to events, recordings and stored media.</p>
<p><a href="${linkTo('Reports')}">Reports</a> are computed from the fleet’s past. <a href="${linkTo('Messaging')}">Messaging</a> keeps its lists and counts its SMS, but nothing is sent.</p>
<p>Set up what the fleet goes by: <a href="${linkTo('Geozones')}">geozones</a>, <a href="${linkTo('SecurityRules')}">security rules</a>, <a href="${linkTo('DriversList')}">drivers</a>. <a href="${linkTo('FuelDashboard')}">Fuel</a> falls as the vehicles drive; ${FITTED.map(([route, what, params]) => `<a href="${linkTo(route, params)}">${what}</a>`).join(' · ')}. "partner" does all of it for a <a href="${linkTo('IotMenu')}">chosen client</a>.</p>
<p>Trackers: <a href="${linkTo('PluginVehicles')}">the fleet of all accounts</a>, each set up step by step, <a href="${linkTo('DeviceProfiles')}">profiles of settings</a>, and the <a href="${linkTo('HotlineMenu')}">hotline</a>, whose figures are those of "partner" or "admin" at their best.</p>
<p><a href="${linkTo('Calendar')}">Maintenance tasks</a> fall due on a day, by kilometres or by engine hours. The server <a href="/demo/push?line=${encodeURIComponent(reminderLine())}">reminds of one</a> in every window that is signed in.</p>
<p>The back office: the <a href="${linkTo('OrganizerMenu')}">organizer</a> keeps activities, work tasks and letters (no mail leaves the demonstration, but some arrives every quarter of an hour), and <a href="${linkTo('PayrollMenu')}">time and pay</a> follow from the punches.</p>
<p>Money: "partner" and "admin" keep their <a href="${linkTo('InvoicesMenu')}">invoices, payments and banks</a> in real books, in which every figure follows from the same documents. "demo" sees only his own.</p>
<p>Running the platform, as "admin": <a href="${linkTo('MonitoringAccounts')}">monitoring</a> shows the trackers and the servers live, and they answer commands; <a href="${linkTo('DeviceDiagnostic', { vindex: 101 })}">one tracker’s console</a> tests its inputs, outputs and camera. The operator keeps <a href="${linkTo('CustomerAccounts')}">customers</a>, <a href="${linkTo('ArticlesMenu')}">articles</a>, <a href="${linkTo('AirtimeMenu')}">airtime</a>, <a href="${linkTo('ShippingList')}">shipments</a>, <a href="${linkTo('GuidesList')}">manuals</a> and <a href="${linkTo('AppConfigMenu')}">settings of the servers</a>; others read what they may.</p>
<p>The tab <a href="${linkTo('Drive')}">Drive</a> follows a vehicle on the road or this device, and watches the road and the driver through its cameras; <a href="${linkTo('DriverId')}">drivers are known by their face</a>.</p>
<p>Chat and calls: sign in as "demo" here and as "dispatcher" in a private window, and open the <a href="${linkTo('ChatList')}">chat</a> in both. <a href="${linkTo('SmsCompose')}">SMS</a> go nowhere; the <a href="${linkTo('Chatbot')}">assistant</a> knows a few answers.</p>
<p>Patrols: sign in as "guard". Hold the checkpoints’ codes before the camera; a phone reads tags too. Under More there are made-up patrols that need no server and can simulate a scan.</p>
${labels()}
<p>The application speaks the phone’s language; <a href="${linkTo('SettingsDisplay')}">another one</a> can be chosen.</p>
<p>For developers: <a href="/?route=Kit">every control of the kit</a>, and a sample of a list screen.</p></html>`;
  // The type has to be given, because send would label a bare string as plain text and the browser
  // would show the markup. As it isn't JSON, packed hands this reply back uncompressed.
  return { status: 200, type: 'text/html; charset=utf-8', body };
}
