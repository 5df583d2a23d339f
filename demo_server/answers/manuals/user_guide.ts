/** What a customer's people are given to read, in French. */
import { LEGEND } from './pictures';
import type { Text } from './outline';

/**
 * The first manual, by its position in guidesOf, so its entries take the first ids: chapters 1 to
 * 4, sections 1 to 6, subsections 1 to 3. Numbers are given in the order of writing and run on
 * into the next manuals; an entry added in the middle therefore shifts those after it on its
 * level, here and there. A missing `descript`, as for "Connexion par SMS", is stored as an empty
 * text and sent as null, and a chapter without `under` gets an empty list. The legend travels
 * inside the content as a data address, so the page needs no second request for it.
 */
export const USER_GUIDE: readonly Text[] = [
  {
    title: 'Premiers pas',
    descript: 'Installer l’application, se connecter, retrouver un accès',
    content: `
<h1>Premiers pas</h1>
<p>L’application montre vos véhicules là où ils sont, et vous prévient quand quelque chose ne va pas. Elle fonctionne sur un
téléphone Android et dans un navigateur, avec le même compte.</p>
<p>Il vous faut :</p>
<ul>
  <li>l’<b>identifiant</b> et le <b>mot de passe</b> remis avec votre contrat ;</li>
  <li>un téléphone sous Android 7 ou plus récent, ou un navigateur à jour ;</li>
  <li>une connexion, même lente : la carte garde ce qu’elle a déjà reçu.</li>
</ul>`,
    under: [
      {
        title: 'Se connecter',
        descript: 'Avec un mot de passe ou un code reçu par SMS',
        content: `
<h2>Se connecter</h2>
<ol>
  <li>Ouvrez l’application et tapez votre identifiant, puis votre mot de passe.</li>
  <li>Appuyez sur la touche « Entrée » du clavier ou sur le bouton de connexion.</li>
  <li>Acceptez les notifications : sans elles, aucune alerte ne vous parvient quand l’application est fermée.</li>
</ol>
<blockquote>Un compte peut servir à plusieurs personnes, mais mieux vaut créer un <b>sous-utilisateur</b> pour chacune : vous
saurez qui a envoyé quelle commande.</blockquote>`,
        under: [
          {
            title: 'Mot de passe oublié',
            descript: 'Ce que le support peut faire pour vous',
            content: `
<p>Demandez à la personne qui gère votre compte d’en choisir un nouveau : <b>Plus</b> → <b>Paramètres</b> →
<b>Sous-utilisateurs</b>.</p>
<p>Si c’est le compte principal qui est bloqué, appelez le support au <b>+237 233 40 01 00</b>. Nous rappelons toujours le
numéro inscrit au contrat avant de changer un accès.</p>`,
          },
          {
            title: 'Connexion par SMS',
            content: `
<p>Sur l’écran de connexion, choisissez le téléphone, tapez votre numéro, puis le code à six chiffres que vous recevez. Il
est valable quelques minutes et ne sert qu’une fois.</p>
<p>Pas de SMS après deux minutes ? Vérifiez le numéro, puis demandez un autre code ; l’ancien ne vaut plus rien.</p>`,
          },
        ],
      },
      {
        title: 'Les cinq onglets',
        descript: 'Accueil, Carte, Véhicules, Conduite, Plus',
        content: `
<h2>Les cinq onglets</h2>
<table>
  <tr><th>Onglet</th><th>Ce qu’on y fait</th></tr>
  <tr><td>Accueil</td><td>Voir l’essentiel de la journée et ses favoris</td></tr>
  <tr><td>Carte</td><td>Suivre toute la flotte, ou un seul véhicule</td></tr>
  <tr><td>Véhicules</td><td>Chercher par plaque, filtrer par état</td></tr>
  <tr><td>Conduite</td><td>Se faire assister au volant</td></tr>
  <tr><td>Plus</td><td>Tout le reste : rapports, conducteurs, carburant, paramètres</td></tr>
</table>
<p>Le cœur ♥ en haut d’une page la place dans vos favoris.</p>`,
      },
    ],
  },
  {
    title: 'La carte en direct',
    descript: 'Lire la carte, suivre un véhicule, revoir son trajet',
    content: `
<h1>La carte en direct</h1>
<p>Chaque véhicule porte sa plaque et une flèche dans le sens de sa marche. Sa couleur dit ce qu’il fait.</p>`,
    under: [
      {
        title: 'Ce que disent les couleurs',
        descript: 'En marche, à l’arrêt, hors ligne, en alarme',
        content: `
<h2>Ce que disent les couleurs</h2>
<p><img src="${LEGEND}" alt="Vert : en marche. Bleu : à l’arrêt. Gris : hors ligne. Rouge : en alarme."></p>
<p>Un véhicule <b>gris</b> n’est pas forcément en panne : dans un parking souterrain ou hors réseau, son boîtier garde les
positions et les envoie dès qu’il retrouve le réseau.</p>`,
        under: [
          {
            title: 'Gris depuis plus d’une heure',
            content: `
<ol>
  <li>Regardez l’heure et le lieu de la dernière position.</li>
  <li>Appelez le conducteur : son numéro est sur la fiche du véhicule.</li>
  <li>Si le véhicule roule et reste gris, écrivez-nous avec sa plaque.</li>
</ol>`,
          },
        ],
      },
      {
        title: 'Revoir un trajet',
        descript: 'La trace d’une journée, avec ses arrêts et ses alarmes',
        content: `
<h2>Revoir un trajet</h2>
<p>Appuyez sur le véhicule, puis sur <b>Trace</b>. Choisissez le jour ; la barre du bas avance et recule dans le temps.</p>
<p>Les positions sont gardées <b>120 jours</b>. Pour une preuve à conserver plus longtemps, enregistrez un rapport.</p>`,
      },
    ],
  },
  {
    title: 'Alertes et sécurité',
    descript: 'Être prévenu, et agir à distance',
    content: `
<h1>Alertes et sécurité</h1>
<p>Une alerte arrive sur votre téléphone quelques secondes après l’événement : excès de vitesse, sortie de zone, batterie
faible, bouton SOS.</p>`,
    under: [
      {
        title: 'Couper le moteur',
        descript: 'En cas de vol seulement',
        content: `
<h2>Couper le moteur</h2>
<p>La commande demande le <b>code de sécurité</b> de votre entreprise. Le moteur ne s’arrête que lorsque le véhicule roule
lentement ; il ne redémarre qu’après la commande inverse.</p>
<blockquote>Prévenez d’abord la police. Ne coupez jamais le moteur d’un véhicule dont vous ne voyez pas la position.</blockquote>`,
      },
      {
        title: 'Zones et expéditions',
        descript: 'Savoir qu’un conteneur est arrivé',
        content: `
<h2>Zones et expéditions</h2>
<p>Une expédition est liée à un véhicule et à une zone de destination. Elle reste <b>en transit</b> jusqu’à ce que le véhicule
entre dans la zone ; elle passe alors d’elle-même à <b>arrivée</b>.</p>
<p>Si une expédition reste en transit, vérifiez que la zone couvre bien l’entrée du dépôt, et pas seulement ses bureaux.</p>`,
      },
    ],
  },
  {
    title: 'Questions fréquentes',
    descript: 'Consommation de données, langues, plusieurs téléphones',
    content: `
<h1>Questions fréquentes</h1>
<h3>Combien de données l’application consomme-t-elle ?</h3>
<p>Environ 5 Mo par heure avec la carte ouverte. Les caméras en consomment bien plus : préférez le Wi-Fi.</p>
<h3>Puis-je l’utiliser sur deux téléphones ?</h3>
<p>Oui, avec le même compte. Chaque téléphone reçoit les alertes.</p>
<h3>Comment changer de langue ?</h3>
<p><b>Plus</b> → <b>Paramètres</b> → <b>Langue</b>. Les rapports suivent la langue choisie.</p>`,
  },
];
