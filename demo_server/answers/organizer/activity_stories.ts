/** What the demonstration's people write about their customers: as HTML, the way the desktop application stores it. */
import { ADMINISTRATIVE, COMMERCIAL, DEVELOPMENT, TECHNICAL, TECHNICO_COMMERCIAL, TRAINING } from './staff';

/**
 * activitiesOf reads each story by position: the first string becomes the activity's action, the
 * second the opening report, and the rest the replies. Within the thread, even places are written
 * by the employee who did the work and odd places by someone picked from the staff, so reordering
 * the strings changes who says what. `category` also narrows the choice of employee to staff of
 * that category, or to the whole staff if nobody has it.
 */
interface Reason {
  name: string;
  category: number;
  /** What one such activity brings to whoever did it, in FCFA. */
  amount: number;
  /** Of a hundred activities, how many are of this kind. */
  share: number;
  /** What was done, the report, and what colleagues answered. */
  stories: readonly (readonly string[])[];
}

/**
 * Order matters, because a type's id is its index plus one: Removal, third here, gets id 3. The
 * shares must add up to 100, since reasonOf subtracts them in turn until the rest falls below
 * zero. A draw of 40 leaves 22 after Installation, 2 after Maintenance visit and -3 after Removal,
 * so Removal is chosen. With a smaller total, a high draw would find no reason at all. A share of
 * 0 can't be drawn, which is what lets Trade fair have no stories. Texts mix HTML entities with
 * plain characters, so searching them needs decoding first.
 */
export const REASONS: readonly Reason[] = [
  {
    name: 'Installation',
    category: TECHNICAL,
    amount: 5000,
    share: 18,
    stories: [
      [
        'Pose du bo&icirc;tier et du coupe-circuit',
        'Boîtier fixé derrière le tableau de bord.<br>Coupe-circuit testé moteur arrêté, puis au ralenti.',
        'Premier point re&ccedil;u à 11 h 40, tout est bon.',
        'Merci, je préviens le client.',
      ],
      [
        'Tracker and fuel sensor fitted',
        '<p>Fuel sensor cut to 62 cm and sealed.</p><p>Calibration with 5 fillings of 40 litres.</p>',
        'The curve looks right from the second filling on.',
      ],
      [
        'Installation de deux caméras',
        'Caméra avant et caméra cabine posées. Le client demande aussi une vue arrière.',
        'Je lui envoie un devis pour la troisième.',
      ],
    ],
  },
  {
    name: 'Maintenance visit',
    category: TECHNICAL,
    amount: 3000,
    share: 20,
    stories: [
      [
        'R&eacute;paration de l&#39;alternateur et contr&ocirc;le du bo&icirc;tier',
        'Le bo&icirc;tier ne r&eacute;pondait plus depuis lundi: tension < 9 V au d&eacute;marrage. Alternateur remplac&eacute; par le garage, bo&icirc;tier remis en service.',
        'Tension &agrave; 13,9 V ce matin.',
      ],
      [
        'GPS antenna replaced',
        'The antenna had been moved under a metal plate during bodywork. New one fitted on the dashboard.',
        'Position is exact again, thank you.',
        'Please add the photo of the new place.',
        'Done, it is in the vehicle’s file.',
      ],
      ['Carte SIM changée', 'Ancienne carte bloquée par l’opérateur. Nouvelle carte activée sur place.'],
    ],
  },
  {
    name: 'Removal',
    category: TECHNICAL,
    amount: 2500,
    share: 5,
    stories: [
      ['Dépose avant la vente du véhicule', 'Matériel récupéré complet, rendu au magasin.'],
      [
        'Tracker moved to another truck',
        'Removed from the old truck. To be fitted on Thursday at the depot.',
        'Noted for Thursday, 8:00.',
      ],
    ],
  },
  {
    name: 'Sales visit',
    category: COMMERCIAL,
    amount: 2000,
    share: 16,
    stories: [
      [
        'Présentation de la gestion du carburant',
        '<ul><li>Flotte: 14 camions</li><li>Budget: à valider en comité</li><li>Décision attendue fin du mois</li></ul>',
        'Penser à leur montrer le rapport des vols de carburant.',
      ],
      [
        'Visit at the depot',
        'They compare us with another offer. What matters to them: alerts at night and a person who answers.',
      ],
      [
        'Relance après le salon',
        'Rendez-vous pris avec le directeur d’exploitation.',
        'Je viens avec toi si besoin.',
        'Volontiers, mardi 9 h devant leur siège.',
      ],
    ],
  },
  {
    name: 'Quotation',
    category: COMMERCIAL,
    amount: 1000,
    share: 10,
    stories: [
      [
        'Devis envoyé pour 8 boîtiers',
        'Remise de 5 % si la commande arrive avant la fin du mois.',
        'Accord de la direction pour 7 %.',
      ],
      ['Quotation for dashcams', 'Six units with storage of 30 days. They asked for payment in three parts.'],
    ],
  },
  {
    name: 'Contract signed',
    category: TECHNICO_COMMERCIAL,
    amount: 15_000,
    share: 6,
    stories: [
      [
        'Contrat annuel signé',
        'Douze mois, paiement par trimestre. Installation à planifier la semaine prochaine.',
        'Bravo !',
        'Deux installateurs réservés.',
      ],
      ['Contract extended to the whole fleet', 'All vehicles from next month on, the vans included.'],
    ],
  },
  {
    name: 'Payment reminder',
    category: ADMINISTRATIVE,
    amount: 1500,
    share: 9,
    stories: [
      [
        'Relance de la facture en retard',
        'Le comptable promet un virement vendredi.',
        'Rien re&ccedil;u vendredi, je rappelle lundi.',
        'Virement re&ccedil;u ce matin.',
      ],
      ['Call about two open invoices', 'The invoices had gone to an old address. Sent again by e-mail.'],
    ],
  },
  {
    name: 'Phone support',
    category: ADMINISTRATIVE,
    amount: 500,
    share: 8,
    stories: [
      ['Mot de passe oublié', 'Nouveau mot de passe créé avec le client au téléphone.'],
      [
        'Help with the monthly report',
        'The report was empty because the group was not chosen. Shown by phone.',
        'Could we choose all groups at first?',
      ],
    ],
  },
  {
    name: 'Driver training',
    category: TRAINING,
    amount: 7500,
    share: 5,
    stories: [
      [
        'Formation à l’éco-conduite',
        'Onze chauffeurs présents. Objectif: 8 % de carburant en moins en trois mois.',
        'Je prépare le comparatif.',
      ],
      ['Training of the dispatchers', 'Half a day on alerts, zones and replaying a trip.'],
    ],
  },
  {
    name: 'Custom development',
    category: DEVELOPMENT,
    amount: 0,
    share: 3,
    stories: [
      [
        'Export vers leur logiciel de paie',
        'Fichier des heures par chauffeur, chaque lundi à 6 h.',
        'Premier fichier contrôlé: deux chauffeurs sans matricule.',
      ],
    ],
  },
  // Nobody has used this one yet, so that it can be deleted.
  { name: 'Trade fair', category: COMMERCIAL, amount: 10_000, share: 0, stories: [] },
];
