/*
 * Derives the addresses on the public web site from one configured value, and writes out a
 * featured article and six promotions in the feed's own types. Because the shapes match, they can
 * go wherever feed data would go. They are functions of the translator and not constants, so their
 * texts follow the `t` that the caller has at that moment.
 */
import { config } from '@/config';
import type { Translate } from '@/core/i18n';
import type { FeedArticle, FeedPromotion } from '@/core/taxi/taxi_api';
import { TONES } from '@/core/theme/tones';

/**
 * Paths are appended with a slash of their own, so the configured value must not end in one.
 */
export const SITE = config.publicSite;
export const SITE_NAME = SITE.replace(/^\w+:\/\/(www\.)?/, '');

const page = (name: string) => `${SITE}/pages/${name}`;
/**
 * The ending is fixed here, so names are given without it and a picture in another format would
 * need its own address.
 */
const picture = (name: string) => `${SITE}/pictures/home/${name}.jpg`;

/**
 * Shared by the fleet promotion below and the dialog of the mode switch, so both lead to the same
 * page. It must stand after `page`, which cannot be called before its own line has run.
 */
export const FLEET_PRODUCT_PAGE = page('fleet-management');

/** Featured while the feed has no article. */
export const builtInArticle = (t: Translate): FeedArticle => ({
  tag: t('EVENT'),
  title: t('1st National Forum on Road Safety'),
  subtitle: t('Torvane mobilizes 18 institutional partners to rethink road safety in Cameroon.'),
  cta: t('Read the article'),
  image: picture('road-safety-forum'),
  url: page('road-safety-forum'),
});

/** Shown while the feed has no promotions. */
export const builtInPromotions = (t: Translate): FeedPromotion[] => [
  {
    key: 'tracker',
    title: t('Trelvix GPS device'),
    sub: t('Real-time tracking + theft alerts + OBD telemetry'),
    cta: t('Discover'),
    tint: '#1d5df1',
    glyph: 'road-truck',
    image: picture('gps-tracker'),
    url: page('gps-tracker'),
  },
  {
    key: 'camera',
    title: t('DVR + ADAS camera'),
    sub: t('Onboard video, fatigue detection, anti-collision'),
    cta: t('View'),
    tint: '#7c3aed',
    glyph: 'rule_meter',
    image: picture('onboard-camera'),
    url: page('onboard-camera'),
  },
  {
    key: 'fleet',
    title: t('Vantoro — Fleet management'),
    sub: t('Dashboard, reports, geofencing, multi-tenant'),
    cta: t('Free demo'),
    tint: '#0f766e',
    glyph: 'trips_maps',
    image: picture('fleet-management'),
    url: FLEET_PRODUCT_PAGE,
  },
  {
    key: 'driver',
    title: t('Become a Torvane driver'),
    sub: t('Sign up and earn this week. 15% commission.'),
    cta: t('Apply¦for a job'),
    tint: '#b74614',
    glyph: 'car_search',
    image: picture('become-a-driver'),
    url: page('become-a-driver'),
  },
  {
    key: 'moto',
    title: t('Trelvix Mini — Moto-taxi'),
    sub: t('Dedicated 2-wheel tracker. Compact, waterproof, autonomous.'),
    cta: t('Learn more'),
    tint: TONES.deepGreen,
    glyph: 'tools',
    image: '',
    url: page('moto-tracker'),
  },
  {
    key: 'sms',
    title: t('Torvane SMS Gateway'),
    sub: t('Bulk SMS sending solution for businesses'),
    cta: t('Discover'),
    tint: '#be185d',
    glyph: 'bubble',
    image: '',
    url: page('sms-gateway'),
  },
];
