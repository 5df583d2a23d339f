/*
 * Gives each world its first conversations and one group, dated back from `world.began` so that
 * their ages do not depend on the real date. Handlers change the returned maps and message arrays
 * in place and count on later calls for the same world to give the same objects. `Group` is
 * imported as a type only, so this module does not load `groups.ts`, which itself needs
 * `groupsOf`.
 */
import { DAY, HOUR, MINUTE } from '../world/days';
import { perWorld } from '../world/kept';
import type { World } from '../world/world';
import type { Group } from './groups';
import { wrote, type Message } from './messages';
import { keyOf } from './people';

const OWNER = keyOf(100, 0);
const DISPATCHER = keyOf(100, 8);
const CHANTAL = keyOf(100, 9);
const PARTNER = keyOf(50, 0);

/**
 * Media are plain text of the form `[kind:path:name]`. Groups recognise them by the leading
 * bracket, and a quote shows just the name, here `📎 boitier.jpg`.
 */
const PHOTO = '[image:/pictures/home/gps-tracker.jpg:boitier.jpg]';

/** What a day's work leaves in a chat; it begins anew when it ends. */
const DAILY: readonly (readonly [from: string, text: string])[] = [
  [DISPATCHER, 'Bonjour, le camion LT 107 AG est parti de Bonabéri à 6 h 10.'],
  [OWNER, 'Bien reçu. Il livre d’abord Akwa ?'],
  [DISPATCHER, 'Oui, puis Bonanjo. Retour prévu vers 15 h.'],
  [OWNER, 'Le client d’Akwa demande une heure plus précise.'],
  [DISPATCHER, 'Je dirais 8 h 30, la circulation est dense au pont.'],
  [DISPATCHER, 'Le plein du LT 103 AC est fait, 62 litres.'],
  [OWNER, 'Merci. Pensez à la vidange du LT 110 AJ cette semaine.'],
  [DISPATCHER, 'C’est noté pour jeudi matin 👍'],
];

const FILES: readonly (readonly [from: string, text: string])[] = [
  [DISPATCHER, PHOTO],
  [DISPATCHER, '[document:/chat/files/bon-4821.pdf:bon_de_livraison_4821.pdf]'],
  [OWNER, '[video:/chat/files/quai.mp4:dechargement_quai.mp4]'],
  [DISPATCHER, '[audio:/chat/files/bruit-moteur.aac:bruit_moteur.aac]'],
  [OWNER, 'Ce bruit vient de la courroie, envoyez-le au garage.'],
];

/** Conversations of two, by the keys of both. */
export const conversationsOf = perWorld((world) => {
  const long = Array.from({ length: 300 - FILES.length }, (_, at) => {
    const [from, text] = DAILY[at % DAILY.length]!;
    const day = Math.ceil(300 / DAILY.length) - Math.floor(at / DAILY.length);
    return wrote(world, from, text, world.began - day * DAY + (at % DAILY.length) * 23 * MINUTE);
  });
  const files = FILES.map(([from, text], at) => wrote(world, from, text, world.began - 3 * HOUR + at * 6 * MINUTE));
  for (const message of [...long, ...files]) message.read = true;
  // The second from the end is the audio file, which the dispatcher sent and the owner likes.
  files.at(-2)!.reactions.set(OWNER, '👍');
  const support = [
    wrote(world, OWNER, 'Bonjour, le traceur du LT 128 BB ne répond plus depuis hier.', world.began - DAY),
    wrote(
      world,
      PARTNER,
      'Bonjour, un technicien peut passer demain matin. Le véhicule sera-t-il au dépôt ?',
      world.began - 40 * MINUTE,
    ),
  ];
  // The partner's reply stays unread, so the owner starts with one unread message in this
  // conversation.
  support[0]!.read = true;
  return new Map<string, Message[]>([
    [pairOf(OWNER, DISPATCHER), [...long, ...files]],
    [pairOf(OWNER, PARTNER), support],
  ]);
});

/** A number that links and tests can name. */
const FIRST_GROUP = 1;

/**
 * Sorting makes the key the same from both sides: `100:8` with `100:0` and `100:0` with `100:8`
 * both give `100:0 100:8`.
 */
export const pairOf = (one: string, other: string) => [one, other].sort().join(' ');

export const groupsOf = perWorld((world: World) => {
  const messages = [
    wrote(world, DISPATCHER, 'Réunion sécurité vendredi à 8 h au dépôt, présence obligatoire.', world.began - 5 * HOUR),
    wrote(world, CHANTAL, 'Je serai en tournée, puis-je avoir le compte rendu ?', world.began - 4 * HOUR),
    wrote(world, OWNER, 'Oui, il sera envoyé à tous.', world.began - 3.5 * HOUR),
  ];
  // The owner's mark is on the second message and the third is the owner's own, so nothing is
  // unread there. The dispatcher has no mark and starts with 2 unread, the messages of the two
  // others.
  const group: Group = {
    id: FIRST_GROUP,
    name: 'Exploitation Douala',
    description: 'Départs, retours et pannes du jour',
    members: new Map([
      [OWNER, 'owner'],
      [DISPATCHER, 'admin'],
      [CHANTAL, 'member'],
      [keyOf(100, 10), 'member'],
    ]),
    messages,
    readUpTo: new Map([[OWNER, messages[1]!.id]]),
  };
  return new Map([[group.id, group]]);
});
