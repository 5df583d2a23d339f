import { dayText } from './clock';
import { COMPANIES, type TRADES } from './companies';

export interface SubUser {
  id: number;
  name: string;
  user: string;
  password: string;
  /** 0 only looks; from 1 on he may send commands and change what the account owns. */
  level: number;
  /** Ids of the vehicle groups that he sees, joined by ","; none means all. */
  vgroups: string;
  email: string;
  phone: string;
  active: boolean;
  /** The last day on which he may sign in, "" for none. */
  until: string;
  /** What his language, his other rights and his plug-ins are called on the wire. */
  more: Readonly<Record<'lang' | 'dgroups' | 'tgroups' | 'plugins', string>>;
}

export interface Account {
  id: number;
  company: string;
  /** Decides its vehicle groups and their working hours; a mixed fleet where none is named. */
  trade?: keyof typeof TRADES;
  user: string;
  password: string;
  phone: string;
  phoneVerified: boolean;
  partner: boolean;
  /** The partner that looks after this account, 0 for none. */
  partnerId: number;
  expire: number | string;
  locked: boolean;
  /** Switched off in the back office: nobody signs in. */
  disabled?: boolean;
  vehicles: number;
  subUsers: SubUser[];
}

export const OPERATOR = 1;
export const PARTNER = 50;
export const OWNER = 100;
export const GUARD = 300;
export const LARGE = 500;

/** Every phone of the demonstration gets this code; no SMS is sent. */
export const SMS_CODE = '123456';

/** Some of a partner's clients pay until a day to come. */
const DAYS_LEFT = [21, 5, 200];

const base = { phoneVerified: true, partner: false, partnerId: 0, expire: -1, locked: false };

function subUser(id: number, name: string, user: string, more: Partial<SubUser>): SubUser {
  const plain = { level: 1, vgroups: '', email: `${user}@fleet.example`, phone: '', active: true, until: '' };
  const rights = { lang: 'fr', dgroups: '', tgroups: '', plugins: '' };
  return { id, name, user, password: 'demo', ...plain, more: rights, ...more };
}

const ownersPeople = (now: number) => [
  subUser(7, 'Assistant', 'assistant', { level: 0, vgroups: '1001,1002', phone: '+237670001007' }),
  subUser(8, 'Dispatcher', 'dispatcher', { level: 3, vgroups: '1001,1002,1003,1004,1005', phone: '+237670001008' }),
  subUser(9, 'Chantal Mbarga', 'c.mbarga', { level: 2, phone: '+237670001009' }),
  subUser(10, 'Pierre Njoya', 'p.njoya', {
    vgroups: '1003',
    phone: '+237670001010',
    until: dayText(now + 45 * 86_400_000),
    more: { lang: 'en', dgroups: '2', tgroups: '', plugins: 'Organizer,TripsAnalyzer' },
  }),
  subUser(11, 'Audit Kamdem', 'audit', {
    level: 0,
    email: 'audit@kamdem.example',
    until: dayText(now - 70 * 86_400_000),
  }),
  subUser(12, 'Nadège Owona', 'n.owona', { active: false, phone: '+237670001012' }),
];

/** One keeps the books and may write in one of the banks; the other has no customers assigned to him. */
const partnersPeople = () => [
  subUser(21, 'Solange Tchoumi', 'comptable', { level: 2, phone: '+237670001021' }),
  subUser(22, 'Joël Bilong', 'stagiaire', { level: 0, phone: '+237670001022' }),
];

/** They look after customers, who are assigned to them. */
const operatorsPeople = () => [
  subUser(31, 'Franck Ewane', 'technicien', { level: 2, phone: '+237670001031' }),
  subUser(32, 'Mireille Tagne', 'commerciale', { level: 2, phone: '+237670001032' }),
  subUser(33, 'Gisèle Abena', 'recouvrement', { phone: '+237670001033' }),
];

export function makeAccounts(now = Date.now()): Account[] {
  const clients = COMPANIES.map(([company, trade], index) => {
    const id = 1001 + index;
    return {
      ...base,
      id,
      company,
      trade,
      user: `client${index + 1}`,
      password: 'demo',
      phone: `6710${String(id).padStart(5, '0')}`,
      partnerId: PARTNER,
      expire: index === 7 ? -2 : DAYS_LEFT[index] ? dayText(now + DAYS_LEFT[index] * 86_400_000) : -1,
      locked: index === 12,
      vehicles: 3 + ((index * 7) % 19),
    };
  });
  const accounts: Omit<Account, 'subUsers'>[] = [
    {
      ...base,
      id: OPERATOR,
      company: 'Platform operator',
      trade: 'service',
      user: 'admin',
      password: 'demo',
      phone: '690000001',
      vehicles: 12,
    },
    {
      ...base,
      id: PARTNER,
      company: 'Levant Partners',
      trade: 'service',
      user: 'partner',
      password: 'demo',
      phone: '690000050',
      partner: true,
      vehicles: 4,
    },
    {
      ...base,
      id: OWNER,
      company: 'Demo Fleet',
      user: 'demo',
      password: 'demo',
      phone: '690000100',
      partnerId: PARTNER,
      vehicles: 60,
    },
    {
      ...base,
      id: GUARD,
      company: 'Vigilance Demo',
      trade: 'security',
      user: 'guard',
      password: 'demo',
      phone: '690000300',
      vehicles: 3,
    },
    {
      ...base,
      id: 400,
      company: '',
      user: 'public',
      password: 'demo',
      phone: '690000400',
      phoneVerified: false,
      vehicles: 0,
    },
    {
      ...base,
      id: 410,
      company: 'Former client',
      user: 'expired',
      password: 'demo',
      phone: '690000410',
      expire: '2024-01-31',
      vehicles: 2,
    },
    { ...base, id: LARGE, company: 'Large Fleet', user: 'large', password: 'demo', phone: '690000500', vehicles: 3000 },
    ...clients,
  ];
  const people: Record<number, SubUser[]> = {
    [OPERATOR]: operatorsPeople(),
    [PARTNER]: partnersPeople(),
    [OWNER]: ownersPeople(now),
  };
  return accounts.map((account) => ({ ...account, subUsers: people[account.id] ?? [] }));
}
