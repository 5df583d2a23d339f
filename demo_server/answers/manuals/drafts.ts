/** What the operator is still writing. */
import type { Text } from './outline';

export const BILLING_DRAFT: readonly Text[] = [
  {
    title: 'Établir une facture',
    descript: 'Du devis à la validation',
    content: `
<h1>Établir une facture</h1>
<p>Une facture validée ne se modifie plus : elle se corrige par un <b>avoir</b>. Relisez donc le client, la période et la TVA
avant de valider.</p>`,
    under: [{ title: 'Abonnements' }, { title: 'Remises', descript: 'À compléter par la comptabilité' }],
  },
  { title: 'Relancer un impayé' },
];

/**
 * A page as it comes from somebody's clipboard, with all that could act in it. Whatever of it runs says so on the page; in
 * the application its first line must stay as it is.
 */
const COPIED = `
<h2>Relay diagram</h2>
<p id="outcome">Nothing on this page has run.</p>
<script>document.getElementById('outcome').textContent = 'A script has run.';</script>
<img src="data:," alt="" onerror="document.getElementById('outcome').textContent = 'A picture has run a script.'">
<svg width="0" height="0" onload="document.getElementById('outcome').textContent = 'A drawing has run a script.'"></svg>
<iframe hidden srcdoc="<script>parent.document.getElementById('outcome').textContent = 'A frame has run a script.'</script>"></iframe>
<p><a target="_self" href="https://supplier.example/relays">Supplier's page</a> ·
<a href="javascript:document.getElementById('outcome').textContent = 'A link has run a script.'">Print this page</a></p>
<form action="https://supplier.example/order"><button>Order now</button></form>
<meta http-equiv="refresh" content="3;url=https://supplier.example/news">`;

export const COPIED_PAGES: readonly Text[] = [
  {
    title: 'To be rewritten',
    descript: 'Copied from suppliers’ pages, with all their scripts',
    content: '<p>Take over the facts, not the pages.</p>',
    under: [{ title: 'Relay diagram', descript: 'Copied as it was', content: COPIED }],
  },
];
