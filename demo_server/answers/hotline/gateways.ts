/** How the platform sends its SMS. None leaves the demonstration. */
import { merge, type Answers } from '../../context';
import { perWorld } from '../../world/kept';
import { managing, recordAnswers, switched } from '../messaging/records';
import { isTaken, removeUnused } from './shared_records';

/**
 * The class ties things together: gateways name it in class_name, and the hotline's contact may
 * only choose one from this list.
 */
export const engines = [
  { name: 'Lagune Mobile (HTTP)', class: 'LaguneHttp' },
  { name: 'Baobab Telecom (SMPP)', class: 'BaobabSmpp' },
  { name: 'Fleuve Messages (REST)', class: 'FleuveRest' },
  { name: 'GSM modem at the server', class: 'SerialModem' },
];

const FIELDS = [
  'api_id',
  'login',
  'passw',
  'apikey',
  'senderid',
  'url',
  'param1',
  'param2',
  'param3',
  'param4',
] as const;

/**
 * Turns loose parameters into a complete set of fields, with an empty string for each missing
 * text. The id, name and used mark are not among them, so a caller has to supply these itself.
 */
const readGateway = (given: Readonly<Record<string, string | undefined>>) => ({
  ...(Object.fromEntries(FIELDS.map((field) => [field, given[field] ?? ''])) as Record<
    (typeof FIELDS)[number],
    string
  >),
  class_name: given.class_name ?? '',
  defaut_engine: switched(given.defaut_engine),
});

const gatewaysOf = perWorld(() => {
  // The first gateways pass through the same reader as saved ones, so both have the same fields.
  const gateway = (id: number, name: string, class_name: string, used: 0 | 1, given: Record<string, string>) => ({
    id,
    name,
    used,
    ...readGateway({ class_name, ...given }),
  });
  return [
    gateway(1, 'Lagune, alerts', 'LaguneHttp', 1, {
      login: 'fleet-alerts',
      passw: 'kept-as-it-is',
      senderid: 'FLEET',
      defaut_engine: '1',
      url: 'https://sms.lagune.example/send',
      param1: 'utf-8',
    }),
    gateway(2, 'Lagune, campaigns', 'LaguneHttp', 0, {
      login: 'fleet-news',
      passw: 'kept-as-it-is-too',
      senderid: 'FLEETNEWS',
      url: 'https://sms.lagune.example/bulk',
    }),
    gateway(3, 'Baobab backup', 'BaobabSmpp', 1, {
      api_id: '40771',
      login: 'bt-fleet',
      passw: 'second-route',
      param1: 'smpp.baobab.example',
      param2: '2775',
    }),
    gateway(4, 'Fleuve, abroad', 'FleuveRest', 0, {
      apikey: 'fl-2f9c1d',
      senderid: 'FLEET',
      url: 'https://api.fleuve.example/v2/messages',
      defaut_engine: '1',
    }),
  ];
});

export const gatewayAnswers: Answers = merge(
  {
    'sys/GetSmsGateways': () => ({ rows: engines }),
    'plug/SmsGatewayEdit/list': managing(({ world }) => ({ rows: gatewaysOf(world).map((one) => ({ ...one })) })),
  },
  recordAnswers(
    'plug/SmsGatewayEdit',
    ({ world }) => gatewaysOf(world),
    (context, known) => {
      // The name is tested before anything changes; a refused save must not clear another
      // gateway's default.
      const all = gatewaysOf(context.world);
      if (isTaken(context, all)) return '_REC_EXISTS_';
      // The used mark is carried over from the known gateway, whatever the request says, and
      // starts at 0 for a new one. It later decides whether the gateway may be removed.
      const gateway = { ...readGateway(context.params), used: known?.used ?? 0 };
      // An engine has one default: the last that was made it.
      for (const other of gateway.defaut_engine ? all : [])
        if (other.class_name === gateway.class_name) other.defaut_engine = 0;
      // Making gateway 2 the default clears gateway 1, which has the same engine, but leaves
      // gateway 4 alone. An edited default is cleared by the loop too, and these returned fields
      // carry its mark again.
      return gateway;
    },
    (context, gateway) => removeUnused(gatewaysOf(context.world), gateway, gateway.used === 1),
  ),
);
