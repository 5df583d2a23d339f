import type { Translate } from '@/core/i18n';
import type { PlainRoute } from '@/core/navigation/navigation';
import { number, text } from '@/core/server/read';
import { menuItems, type ServerMenuEntry } from '@/core/server/menu_entries';
import type { Glyph } from '@/core/theme/icon';

export interface MoreItem {
  glyph: Glyph;
  color: string;
  /** Shown as it is: the server words it in the user's language. */
  label: string;
  /** A row without it is dimmed. */
  screen?: PlainRoute;
}

export interface MoreSection {
  /** Without a title there is no heading. */
  title: string;
  items: MoreItem[];
}

const MANAGEMENT = 'Gestion';
const TOOLS = 'Outils & Communication';
const ACCOUNT = 'Compte';

interface Known {
  labels: readonly string[];
  screen: PlainRoute;
  /** Its row stands before all sections. */
  leads?: boolean;
  /** The section that its row stands in; one of its own when there is none. */
  section?: string;
  color?: string;
  /** Wins over the server's, which means something else in this application. */
  glyph?: Glyph;
}

/** What the server's entries open, by the labels that it gives them in English and French. */
const KNOWN: readonly Known[] = [
  { labels: ['Suivi', 'Tracking'], screen: 'Tracking', leads: true },
  { labels: ['Rapports', 'Reporting'], screen: 'Reports', leads: true },
  { labels: ['Reports'], screen: 'Reports' },
  { labels: ['Conducteurs', 'Drivers'], screen: 'Drivers', section: MANAGEMENT },
  { labels: ['Carburant', 'Fuel'], screen: 'Fuel', section: MANAGEMENT, color: '#2566b8' },
  { labels: ['Maintenance'], screen: 'Calendar', section: MANAGEMENT, color: '#F54740' },
  { labels: ['Diagnostic', 'Diagnostics'], screen: 'Diagnostic', section: MANAGEMENT, color: '#ff01c0' },
  { labels: ['Outils', 'Tools'], screen: 'Tools', section: TOOLS, color: '#495057', glyph: 'tools' },
  { labels: ['Messagerie', 'Messaging'], screen: 'Messaging', section: TOOLS, color: '#00a1f1' },
  { labels: ['Paramètres', 'Parametres', 'Settings'], screen: 'Settings', section: ACCOUNT, color: '#007bff' },
  { labels: ['Infos', 'Information', 'Info'], screen: 'Infos', section: '' },
  { labels: ['Aide', 'Help'], screen: 'Help', section: '', color: '#4CAF50' },
];
const BY_LABEL = new Map(KNOWN.flatMap((known) => known.labels.map((label) => [label, known] as const)));
const PLAIN = '#4d4d4d';

/** Shown when there is no menu of the account, neither the server's nor a kept one. */
export const DEFAULT_MENU_SECTIONS: readonly MoreSection[] = [
  {
    title: '',
    items: [
      { label: 'Suivi', glyph: 'mradar', color: '#65aeff', screen: 'Tracking' },
      { label: 'Rapports', glyph: 'mreport', color: '#307dc9', screen: 'Reports' },
    ],
  },
  {
    title: MANAGEMENT,
    items: [
      { label: 'Conducteurs', glyph: 'mdriver', color: PLAIN, screen: 'Drivers' },
      { label: 'Carburant', glyph: 'fuelpump', color: '#2566b8', screen: 'Fuel' },
      { label: 'Maintenance Reminders', glyph: 'mcalendar', color: '#F54740', screen: 'Calendar' },
    ],
  },
  {
    title: TOOLS,
    items: [
      { label: 'Outils', glyph: 'tools', color: '#495057', screen: 'Tools' },
      { label: 'Messagerie', glyph: 'mmail', color: '#00a1f1', screen: 'Messaging' },
    ],
  },
  { title: ACCOUNT, items: [{ label: 'Parametres', glyph: 'msettings', color: '#007bff', screen: 'Settings' }] },
  {
    title: '',
    items: [
      { label: 'Infos', glyph: 'minfo', color: PLAIN, screen: 'Infos' },
      { label: 'Aide', glyph: 'mhelp', color: '#4CAF50', screen: 'Help' },
    ],
  },
];

/** The server's menu as titled lists of screens, in its order but for the tracking and reports, which come first. */
export function parseServerMenu(menu: readonly ServerMenuEntry[]): MoreSection[] {
  const sections: MoreSection[] = [];
  const leading: MoreItem[] = [];
  const sectionOf = (title: string) => {
    const found = sections.find((section) => section.title === title);
    if (found) return found;
    const made: MoreSection = { title, items: [] };
    sections.push(made);
    return made;
  };

  for (const entry of menu) {
    const label = text(entry.na).replace(/^@|@$/g, '').trim();
    if (!label) continue;
    const glyph = number(entry.glyph);
    const items = menuItems(entry);
    if (/plugin/i.test(label)) {
      if (items.length) {
        sections.push({
          title: 'Apps',
          items: [{ glyph: glyph || 'mplugin', color: '#6f42c1', label, screen: 'Plugins' }],
        });
      }
      continue;
    }
    const known = BY_LABEL.get(label);
    const row: MoreItem = {
      glyph: known?.glyph ?? glyph,
      color: text(items[0]?.c) || known?.color || PLAIN,
      label: label === 'Maintenance' ? 'Maintenance Reminders' : label,
      screen: known?.screen,
    };
    (known?.leads ? leading : sectionOf(known?.section ?? label).items).push(row);
  }

  const account = sections.find(({ title }) => title === ACCOUNT);
  account?.items.push({ glyph: 'checkout', color: '#f05328', label: 'Mes Factures', screen: 'InvoicesMenu' });
  return leading.length ? [{ title: '', items: leading }, ...sections] : sections;
}

/**
 * A row's label in the user's language. The server writes its entries in it, we write ours in English. What differs in
 * case alone is another text: "Carburant" is no heading "CARBURANT". A word can have a sense of its own here: elsewhere
 * "Drivers" may be software.
 */
export function labelFor(label: string, t: Translate) {
  const key: string = `${label}¦in a menu`;
  const translated = t(key);
  return translated.toLowerCase() === label.toLowerCase() ? label : translated;
}

/** Keys of the plug-ins that the account has. */
export function pluginsFromMenu(menu: readonly ServerMenuEntry[]): ReadonlySet<string> {
  const plugins = menu.flatMap(menuItems).filter((item) => item.typ === 'plg');
  return new Set(plugins.map((item) => text(item.prg)).filter(Boolean));
}
