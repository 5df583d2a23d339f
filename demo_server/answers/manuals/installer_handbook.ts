/** For those who fit the trackers, in English. */
import type { Text } from './outline';
import { WIRING } from './pictures';

/**
 * The second manual, by its position in guidesOf. Nesting gives the level: chapter, section,
 * subsection. A fourth level would still be numbered, but neither outlined nor found. Ids continue
 * after the user guide: chapters 5 to 7, sections 7 to 9, subsections 4 and 5, so an entry
 * inserted here also shifts those of the manuals that follow. The line break that opens each
 * content is trimmed when it is numbered; inside <pre> spaces count, and they keep the litres
 * above their volts.
 */
export const INSTALLER_HANDBOOK: readonly Text[] = [
  {
    title: 'Before you start',
    descript: 'Tools, parts and what to agree with the customer',
    content: `
<h1>Before you start</h1>
<p>A good installation takes 45 minutes, a bad one comes back. Agree on three things before you open the dashboard:</p>
<ol>
  <li>where the vehicle can stand with a view of the sky;</li>
  <li>who hands over the keys, and who signs;</li>
  <li>whether the engine may be cut remotely: it needs a relay and the owner's written consent.</li>
</ol>`,
    under: [
      {
        title: 'Tool bag',
        content: `
<ul>
  <li>multimeter, test lamp, crimping pliers</li>
  <li>fuse tap and 3 A fuses</li>
  <li>heat-shrink tube, fabric tape, cable ties</li>
  <li>a phone with this application, signed in as installer</li>
</ul>`,
      },
    ],
  },
  {
    title: 'Fitting the tracker',
    descript: 'Wiring, place, first connection',
    content: `
<h1>Fitting the tracker</h1>
<p>Disconnect nothing that you did not photograph first. The tracker stands upright, away from the heater and under plastic:
metal above it keeps the satellites out.</p>`,
    under: [
      {
        title: 'Wiring',
        descript: 'Which wire goes where, and how to check it',
        content: `
<h2>Wiring</h2>
<p><img src="${WIRING}" alt="Red to permanent plus behind a 3 A fuse, black to ground, yellow to ignition."></p>
<table>
  <tr><th>Wire</th><th>Goes to</th><th>Key off</th><th>Key on</th><th>Engine running</th></tr>
  <tr><td>Red</td><td>Permanent plus, fuse 3 A</td><td>12.6 V</td><td>12.4 V</td><td>14.1 V</td></tr>
  <tr><td>Black</td><td>Ground, on bare metal</td><td>0 V</td><td>0 V</td><td>0 V</td></tr>
  <tr><td>Yellow</td><td>Ignition</td><td>0 V</td><td>12.4 V</td><td>14.1 V</td></tr>
</table>
<p>Trucks have 24 V: double these figures.</p>`,
        under: [
          {
            title: 'Relay for the engine cut',
            descript: 'On the fuel pump, never on the ignition',
            content: `
<p>Cut the <b>fuel pump</b>, so that the engine dies softly and the steering stays assisted. Use the normally closed contact:
a relay that fails then leaves the vehicle running.</p>`,
          },
          {
            title: 'Fuel probe',
            descript: 'Calibrate it with at least eight steps',
            content: `
<p>Fill the empty tank in equal steps and note the voltage at each. Enter the table under <b>IoT Manager</b> →
<b>Calibration</b>; the litres are only as good as that table.</p>
<pre>litres    0    50   100   150   200   250   300   350
volts  0.41  0.93  1.46  2.00  2.55  3.11  3.68  4.25</pre>`,
          },
        ],
      },
      {
        title: 'First connection',
        descript: 'From the SIM card to the first position',
        content: `
<h2>First connection</h2>
<ol>
  <li>Insert the SIM card with its PIN switched off.</li>
  <li>Send the settings with the SMS <code>APN,internet,,#</code>.</li>
  <li>Turn the key on. The green light blinks within a minute.</li>
  <li>Open <b>Devices</b> → <b>Fleet</b> and look for the serial number.</li>
</ol>
<p>No light after three minutes: check the fuse, then the ground, then the SIM card, in this order.</p>`,
      },
    ],
  },
  {
    title: 'Handing the vehicle over',
    descript: 'What to test with the customer beside you',
    content: `
<h1>Handing the vehicle over</h1>
<p>Drive once around the block and show the trace on the customer's own phone. Test the SOS button and, if it is fitted, the
engine cut <b>at a standstill</b>. Then take a photo of the closed dashboard: it ends most discussions.</p>`,
  },
];
