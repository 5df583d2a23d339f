/** The platform's assistant. It knows the usual questions, and where the vehicles are. */
import { refused, type Answers, type Context } from '../context';
import { stateAt } from '../world/days';
import { perAccount } from '../world/kept';
import { addressOf } from '../world/places';

interface Said {
  role: 'user' | 'assistant';
  content: string;
}

/**
 * The order matters: the send answer picks by index, 0 for English and 1 for French.
 */
type Answer = readonly [english: string, french: string];

/** Each person's own conversation. */
const conversationsOf = perAccount(() => new Map<number, Said[]>());

/**
 * Gives the stored array itself and not a copy, which is what lets send push to it and clear empty
 * it. Without a user the key is 0, so such requests within one fleet share a conversation.
 */
function conversationOf({ fleet, user }: Context) {
  const all = conversationsOf(fleet);
  const said = all.get(user?.id ?? 0) ?? [];
  all.set(user?.id ?? 0, said);
  return said;
}

/**
 * The patterns below are written for text that has been through this. NFD splits an accented
 * letter into the letter and its mark, and the marks are then dropped: "Où est l’aéroport ?"
 * becomes "ou est l'aeroport ?".
 */
const plain = (text: string) =>
  text
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .replaceAll('’', "'")
    .toLowerCase();

/**
 * The words stand without accents because they are tested on plain text. The boundaries on both
 * sides ask for whole words: "course" counts here, "courses" does not.
 */
const FRENCH =
  /\b(je|j'|ou|mon|ma|mes|le|la|les|un|une|des|du|est|sont|comment|combien|quel|quelle|quand|pourquoi|bonjour|bonsoir|salut|merci|course|chauffeur|voiture|vehicule|aide|paiement|payer)\b/;
/**
 * Short words that tell the language and not the subject. A question that has words from both
 * lists is left to the session's language.
 */
const ENGLISH = /\b(the|my|is|are|how|where|what|when|why|can|do|i|you|hello|hi|thanks|please)\b/;

/** The first that fits is given. */
const KNOWN: readonly (readonly [asked: RegExp, ...Answer])[] = [
  [
    /\b(sos|accident|emergency|urgence|danger|agress|attack)/,
    'If anybody is in danger, call 117 (police) or 119 (ambulance) first. Then press SOS in the application: your position is sent to the control centre.',
    'Si quelqu’un est en danger, appelez d’abord le 117 (police) ou le 119 (SAMU). Appuyez ensuite sur SOS dans l’application : votre position est envoyée au centre de contrôle.',
  ],
  [
    /\b(cancel|annul)/,
    'Open the ride under way and press "Cancel". It is free until the driver has been on the way for 3 minutes; after that, 500 FCFA are due.',
    'Ouvrez la course en cours et appuyez sur « Annuler ». C’est gratuit tant que le chauffeur roule depuis moins de 3 minutes ; ensuite, 500 FCFA sont dus.',
  ],
  [
    /\b(refund|rembours|charged twice|debite)/,
    'A payment that was taken twice comes back by itself within 48 hours. If it does not, tell me the number of the ride and I will pass it on to the accounts desk.',
    'Un paiement prélevé deux fois est rendu automatiquement sous 48 heures. Sinon, donnez-moi le numéro de la course et je le transmets au service comptable.',
  ],
  [
    /\b(lost|forgot|left my|perdu|oubli)(?!.*(password|passe))/,
    'Open the ride in your history and press "Lost item": the driver is called at once. What is found waits for you at the Akwa office for 30 days.',
    'Ouvrez la course dans votre historique et appuyez sur « Objet perdu » : le chauffeur est appelé aussitôt. Les objets trouvés vous attendent 30 jours à l’agence d’Akwa.',
  ],
  [
    /\b(password|mot de passe|pin)\b/,
    'On the sign-in page press "Forgot password?". A code comes by SMS, and with it you choose a new password.',
    'Sur la page de connexion, appuyez sur « Mot de passe oublié ? ». Un code arrive par SMS et vous permet de choisir un nouveau mot de passe.',
  ],
  [
    /\b(promo|discount|coupon|reduction|parrain|referral|invite)/,
    'The code DEMO20 takes 20% off your next ride. Invite a friend, and both of you get a ride for free.',
    'Le code DEMO20 donne 20 % de réduction sur votre prochaine course. Parrainez un ami et vous recevez chacun une course offerte.',
  ],
  [
    /\b(momo|mobile money|orange money|pay|paiement|payer|facture|invoice|card)/,
    'You can pay by MTN MoMo, Orange Money or in cash. For MoMo: choose "MoMo" before you book, then confirm the request on your phone with your PIN. The receipt comes by SMS.',
    'Vous pouvez payer par MTN MoMo, Orange Money ou en espèces. Pour MoMo : choisissez « MoMo » avant de réserver, puis confirmez la demande sur votre téléphone avec votre code. Le reçu arrive par SMS.',
  ],
  [
    /\b(price|cost|fare|how much|prix|tarif|combien|coute)/,
    'A ride in town costs 500 FCFA plus 250 FCFA for each kilometre, at least 1,500 FCFA. The exact price shows before you book and does not change with the traffic.',
    'Une course en ville coûte 500 FCFA plus 250 FCFA par kilomètre, 1 500 FCFA au minimum. Le prix exact s’affiche avant la réservation et ne change pas avec la circulation.',
  ],
  [
    /\b(airport|aeroport)/,
    'Rides to the airport run day and night. Book by the evening before, and name your flight: the driver then waits if it is late.',
    'Les courses vers l’aéroport roulent jour et nuit. Réservez au plus tard la veille au soir et indiquez votre vol : le chauffeur attend s’il a du retard.',
  ],
  [
    /\b(driver|chauffeur|conducteur)/,
    'Open the ride under way: the map shows your driver, the car’s number plate and the minutes that are left. With the handset button you call the driver.',
    'Ouvrez la course en cours : la carte montre votre chauffeur, l’immatriculation et les minutes restantes. Le bouton du téléphone permet de l’appeler.',
  ],
  [
    /\b(book|ride|taxi|reserv|course|trajet)/,
    'Tell the application where you are and where you want to go, choose a car, and press "Book". A driver usually comes within 4 to 8 minutes.',
    'Indiquez votre position et votre destination, choisissez une voiture et appuyez sur « Réserver ». Un chauffeur arrive en général en 4 à 8 minutes.',
  ],
  [
    /\b(report|rapport|fuel|carburant|alarm|alert|geozone|zone)/,
    'Reports, alerts and fuel are in the application’s tab "More". Each report can also be sent to you by e-mail every day, week or month.',
    'Les rapports, les alertes et le carburant se trouvent dans l’onglet « Plus » de l’application. Chaque rapport peut aussi vous être envoyé par e-mail chaque jour, semaine ou mois.',
  ],
  [
    /\b(human|agent|somebody|person|hotline|contact|support|humain|conseiller|quelqu'un|joindre)/,
    'Our people answer at +237 690 000 001, Monday to Friday from 07:30 to 18:00 and on Saturday until 13:00.',
    'Nos conseillers répondent au +237 690 000 001, du lundi au vendredi de 7 h 30 à 18 h et le samedi jusqu’à 13 h.',
  ],
  [/\b(thank|merci)/, 'You are welcome! Have a safe trip.', 'Avec plaisir ! Bonne route.'],
  [
    /\b(hello|hi|hey|good (morning|evening)|bonjour|bonsoir|salut)\b/,
    'Hello! What can I do for you?',
    'Bonjour ! Que puis-je faire pour vous ?',
  ],
];

/**
 * The last resort of answerTo, so that a question never goes without a reply.
 */
const UNKNOWN: Answer = [
  'I have no answer to that yet. I can help with booking and cancelling rides, prices, MoMo payments, lost items, your password, and where your vehicles are.',
  'Je n’ai pas encore de réponse à cela. Je peux vous aider pour réserver ou annuler une course, les prix, le paiement MoMo, les objets perdus, votre mot de passe et la position de vos véhicules.',
];

/**
 * The most particular reading comes first: a number plate wins over a question about the fleet,
 * and both win over the fixed answers. A question that names a vehicle and also says "driver" is
 * therefore answered with the vehicle's place. Each helper returns undefined to pass the question
 * on.
 */
function answerTo(question: string, context: Context): Answer {
  return vehicleNamed(question, context) ?? fleetAsked(question, context) ?? known(question) ?? UNKNOWN;
}

/**
 * The order of KNOWN decides when several patterns fit: "how much is it to cancel" also fits the
 * prices, but cancelling stands before them. A pattern without a closing boundary takes any
 * ending, so "annul" finds "annuler" too. The pattern itself is dropped, which leaves the pair of
 * texts.
 */
function known(question: string): Answer | undefined {
  const found = KNOWN.find(([asked]) => asked.test(question));
  return found && [found[1], found[2]];
}

/** "Where is LT 101 AA?" */
function vehicleNamed(question: string, { vehicles, now }: Context): Answer | undefined {
  // Question and tag are both cut down to letters and digits, so spaces and dashes make no
  // difference: "where is lt-101 aa?" becomes "whereislt101aa", which holds "lt101aa".
  const letters = question.replace(/[^a-z0-9]/g, '');
  // Only the vehicles of this context are searched; the plate of another one falls through to the
  // next readings.
  const vehicle = vehicles.find(({ tag }) => letters.includes(plain(tag).replace(/[^a-z0-9]/g, '')));
  if (!vehicle) return undefined;
  // Worked out for the moment of the request, so the same question can get another place later on.
  const { spot, street, speed, moving } = stateAt(vehicle, now);
  const place = addressOf(spot, street);
  return moving
    ? [
        `${vehicle.tag} is driving at ${Math.round(speed)} km/h: ${place}.`,
        `${vehicle.tag} roule à ${Math.round(speed)} km/h : ${place}.`,
      ]
    : [`${vehicle.tag} is parked: ${place}.`, `${vehicle.tag} est à l’arrêt : ${place}.`];
}

function fleetAsked(question: string, { vehicles, now }: Context): Answer | undefined {
  // The question is plain by now, so "véhicules" arrives as "vehicules". A single "vehicle" also
  // counts as asking about the fleet, but "car" and "truck" do so only in the plural.
  if (!/\b(vehicles?|vehicules?|cars|trucks|fleet|flotte|voitures|camions)\b/.test(question)) return undefined;
  // The same test at the same moment as in vehicleNamed, so the count agrees with what is said
  // about a single vehicle.
  const moving = vehicles.filter((vehicle) => stateAt(vehicle, now).moving).length;
  return [
    `${moving} of your ${vehicles.length} vehicles are driving now. Name one by its number plate, and I will tell you where it is.`,
    `${moving} de vos ${vehicles.length} véhicules roulent en ce moment. Donnez-moi une immatriculation et je vous dirai où il se trouve.`,
  ];
}

/**
 * The words decide if exactly one of the two lists fits, even against the session's language. If
 * both or neither fit, as with a bare "taxi ?", the session's language does.
 */
function inFrench(question: string, language: string) {
  if (FRENCH.test(question) !== ENGLISH.test(question)) return FRENCH.test(question);
  return language.startsWith('fr');
}

/**
 * The three answers work on the same stored conversation. History gives its latest messages,
 * oldest first; a limit that is missing, zero or not a number becomes 50.
 */
export const answers: Answers = {
  'plug/TaxiChatbot/history': (context) => ({
    success: true,
    rows: conversationOf(context).slice(-(Number(context.params.limit) || 50)),
  }),
  'plug/TaxiChatbot/send': (context) => {
    const { message = '' } = context.params;
    // Refused before anything is stored, so a message of nothing but blanks leaves no trace in the
    // history.
    if (!message.trim()) return refused('The message is empty');
    // Only the matching uses the plain form; the conversation keeps the message as it was typed.
    const question = plain(message);
    const text = answerTo(question, context)[inFrench(question, context.session.language) ? 1 : 0];
    // Question and reply go in together once the reply is known, so they stand in pairs: 50
    // messages of history are 25 exchanges.
    conversationOf(context).push({ role: 'user', content: message }, { role: 'assistant', content: text });
    return { success: true, text };
  },
  'plug/TaxiChatbot/clear': (context) => {
    // Emptying the array in place matters, since the map goes on holding it; a new array here
    // would leave the old messages stored.
    conversationOf(context).length = 0;
    return { success: true };
  },
};
