/*
 * Signs each walker in on a phone of its own, visits the routes that phone knows and gathers the
 * faults. A visit opens a route, lets time pass, scrolls, checks that the right screen stands
 * there and returns the exchanges it caused. A refusal alone fails no walk, but every opened route
 * must be served at least once to a user its sample fits. The walks share the record of this,
 * which is judged after the last one.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import { sampleOf } from '../samples';
import type { Exchange } from './network';
import { startPhone, type Flavor, type Phone } from './phone';

/** Everybody opens everything, since a screen must stand its refusals too. */
const WALKERS: [Flavor, string][] = [
  ['fleet', 'demo'],
  ['fleet', 'assistant'],
  ['fleet', 'public'],
  ['fleet', 'partner'],
  ['fleet', 'admin'],
  ['fleet', 'guard'],
  ['guard', 'guard'],
  ['guard', 'demo'],
];
/**
 * ROUTES="Trips RealTime" walks just these two; unset or empty, it walks all.
 */
const CHOSEN: string[] | undefined = process.env.ROUTES ? process.env.ROUTES.split(' ') : undefined;
/** The pages that stand in for a screen that failed to load or to draw. */
const BROKEN = /rencontre un probleme|This page could not be loaded/;
/** More than any screen has with the ones below it, unless a long list draws all of its rows. */
const MANY_VIEWS = 5000;

test('every route opens on the phone', async (walks) => {
  const opened = new Set<string>();
  const served = new Set<string>();
  const refusals = new Map<string, string>();

  for (const [flavor, user] of WALKERS) {
    await walks.test(`${flavor}, as ${user}`, async (walk) => {
      const phone = await startPhone(flavor);
      await phone.signIn(user);
      // Taken before the first visit, so that faults of signing in are not laid on a route.
      const faults = phone.takeFaults().map((fault) => `At the start: ${fault}`);
      const routes = routesOf(phone).filter(({ name }) => !CHOSEN || CHOSEN.includes(name));
      for (const route of routes) {
        // The user who counts is the sample's own, else "demo" if there are parameters, else
        // whoever walks: "partner" for InvoiceEdit, "demo" for Trips.
        const sample = sampleOf(route.name, phone.now());
        const refused = (await visit(phone, route, sample.params)).filter(isRefused).map(describe);
        // Unlike a plain refusal, this one is a fault for any walker.
        const unanswered = refused.filter((refusal) => refusal.includes('_UNKNOWN_'));
        faults.push(...[...phone.takeFaults(), ...unanswered].map((fault) => `${route.name}: ${fault}`));
        opened.add(route.name);
        // A route without a sample is for whoever has the right.
        if (user !== (sample.user ?? (sample.params ? 'demo' : user))) continue;
        if (refused.length) refusals.set(route.name, `${route.name}, as ${user}: ${refused[0]}`);
        else served.add(route.name);
      }
      assert.deepEqual(faults, []);
      walk.diagnostic(`${routes.length} routes, ${phone.exchanges.length} requests`);
    });
  }

  // Catches a misspelt name in ROUTES, which would otherwise walk nothing and pass.
  const unknown = CHOSEN?.filter((name) => !opened.has(name)) ?? [];
  assert.deepEqual(unknown, [], 'There is no such route.');
  const unserved = [...opened].filter((name) => !served.has(name)).map((name) => refusals.get(name) ?? name);
  assert.deepEqual(unserved, [], 'Nobody got past a refusal: the sample or the user who has the right is missing.');
});

interface Route {
  name: string;
  isTab: boolean;
}

function routesOf(phone: Phone): Route[] {
  const { routeNames = [], routes = [] } = phone.navigation().getRootState() ?? {};
  // Tab names lie in the nested state of the first route. Before that state exists, the tabs are
  // left out silently.
  const tabs = routes[0]?.state?.routeNames ?? [];
  return [...tabs, ...routeNames]
    .filter((name) => name !== 'MainTabs')
    .map((name) => ({ name, isTab: tabs.includes(name) }));
}

/** Opens a route and leaves it again; gives what was asked of the server meanwhile. */
async function visit(phone: Phone, { name, isTab }: Route, params?: object) {
  const pages = phone.navigation();
  const before = phone.exchanges.length;
  if (isTab) pages.navigate('MainTabs', { screen: name, params }, { pop: true });
  else pages.navigate(name, params);
  await phone.pass(1500);
  await phone.scrollToEnds();

  if (phone.texts().some((text) => BROKEN.test(text))) {
    assert.fail(`${name} does not open:\n${phone.takeFaults().join('\n') || phone.texts().join(' | ')}`);
  }
  assert.equal(pages.getCurrentRoute()?.name, name);
  assert.ok(phone.views.all().length < MANY_VIEWS, `${name} draws all rows of a long list.`);
  pages.navigate('MainTabs', undefined, { pop: true });
  await phone.pass(50);
  // Cut after leaving, so requests sent on the way out count for this route too.
  return phone.exchanges.slice(before);
}

/**
 * Object() turns a null body into {}, which has no success field and so is no refusal at status
 * 200.
 */
const isRefused = ({ request, reply }: Exchange) =>
  request.path === '/Helper' && (reply.status !== 200 || Object(reply.body).success === false);

function describe({ request, reply }: Exchange) {
  const { sys, app, frm, plug, task } = request.params;
  return `${[sys, app, frm, plug, task].filter(Boolean).join('/')} was answered ${JSON.stringify(reply.body)}`;
}
