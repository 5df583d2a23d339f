/*
 * Plays the sending of SMS campaigns without a timer. Progress is worked out whenever somebody
 * asks: each answer first brings the account's campaigns up to the present, then reads or steers
 * them. The counts, the status and the time of the last calculation live in the kept campaign
 * objects, so an action must go through the same catching up before it looks at the status.
 */
import { NO_RIGHT, refused, type Answers, type Context } from '../../context';
import { dateText, midnight } from '../../world/clock';
import { HOUR } from '../../world/days';
import { perAccount } from '../../world/kept';

interface Campaign {
  id: number;
  name: string;
  /**
   * Completed and cancelled are final, as no action starts from them. A draft can only be started,
   * and a scheduled one starts by itself when its time has come.
   */
  status: 'draft' | 'scheduled' | 'running' | 'paused' | 'completed' | 'cancelled';
  template_name: string;
  /**
   * As dateText writes it, or empty for a campaign without a planned time.
   */
  scheduled_at: string;
  recipients_count: number;
  /** Handed to the network, which has not confirmed them yet. */
  sent_count: number;
  delivered_count: number;
  failed_count: number;
  /** Up to when its sending has been worked out. */
  at: number;
}

/** A gateway device sends one SMS in this time. */
const PACE = 2_000;
/**
 * Every 23rd recipient fails, so the failures follow from the number done and need no chance: 212
 * done give 9.
 */
const FAILS_EVERY = 23;
/** So many are on their way to their phones at any time. */
const ON_THE_WAY = 6;

type Seed = Pick<Campaign, 'name' | 'status' | 'template_name' | 'recipients_count'> & {
  /** Hours from the first midnight. */
  begins?: number;
  /**
   * How many recipients had been dealt with when the world began, failures included.
   */
  done?: number;
};

const SEEDS: readonly Seed[] = [
  { name: 'End of year greetings', status: 'draft', template_name: '', recipients_count: 412 },
  { name: 'New collection point', status: 'draft', template_name: 'Delivery today', recipients_count: 0 },
  {
    name: 'Service reminder, trucks',
    status: 'scheduled',
    template_name: 'Service due',
    recipients_count: 38,
    begins: 32,
  },
  {
    name: 'Office closed on Monday',
    status: 'running',
    template_name: 'Office closed',
    recipients_count: 640,
    done: 212,
  },
  {
    name: 'Rappel vidange, agence de Bonabéri et dépôt central',
    status: 'paused',
    template_name: 'Vidange à prévoir',
    recipients_count: 150,
    done: 75,
  },
  { name: 'Price list', status: 'completed', template_name: '', recipients_count: 1250, begins: -63, done: 1250 },
  { name: 'Survey', status: 'cancelled', template_name: 'New contract', recipients_count: 90, begins: -150, done: 12 },
];

const campaignsOf = perAccount(({ account, world }): Campaign[] =>
  (account.vehicles > 10 ? SEEDS : []).map(({ begins, done = 0, ...seed }, place) => {
    // The seed states just the total done; failures are split off and the rest counts as
    // delivered, with nothing under way yet. For 212 that is 9 failed and 203 delivered.
    const failed_count = Math.floor(done / FAILS_EVERY);
    const campaign = {
      ...seed,
      id: place + 1,
      at: world.began,
      failed_count,
      sent_count: 0,
      delivered_count: done - failed_count,
      scheduled_at: begins === undefined ? '' : dateText(midnight(world.began) + begins * HOUR),
    };
    return campaign;
  }),
);

/** What has been sent since it was last looked at. */
function advance(campaign: Campaign, now: number) {
  // The two times are compared as texts, which holds as long as dateText writes them so that they
  // sort by time. A campaign that is not sending has its time moved along below, so a pause does
  // not count as sending time later.
  if (campaign.status === 'scheduled' && campaign.scheduled_at <= dateText(now)) campaign.status = 'running';
  else if (campaign.status !== 'running') return void (campaign.at = now);
  // These three counts share out the recipients already dealt with, without overlap.
  const before = campaign.sent_count + campaign.delivered_count + campaign.failed_count;
  const steps = Math.floor((now - campaign.at) / PACE);
  const done = Math.min(campaign.recipients_count, before + steps);
  // Moves on by whole steps only, so the remainder is not lost: after 5 seconds two SMS are
  // counted, 4 seconds are used up and one is left for the next look.
  campaign.at += steps * PACE;
  campaign.failed_count = Math.floor(done / FAILS_EVERY);
  // Nothing stays on its way once the last recipient is done. One minute after 212 of 640, 30 more
  // make 242: 10 failed, 6 on their way and 226 delivered.
  campaign.sent_count = done < campaign.recipients_count ? Math.min(ON_THE_WAY, done - campaign.failed_count) : 0;
  campaign.delivered_count = done - campaign.failed_count - campaign.sent_count;
  if (done === campaign.recipients_count) campaign.status = 'completed';
}

function current({ fleet, now }: Context) {
  const campaigns = campaignsOf(fleet);
  // Changes the kept campaigns in place; asking twice at the same moment adds nothing.
  for (const campaign of campaigns) advance(campaign, now);
  return campaigns;
}

/** An action on a campaign that is in one of these states, and the state that it has afterwards. */
const steering =
  (from: readonly Campaign['status'][], to: Campaign['status']) =>
  (context: Context): unknown => {
    if (!context.manages) return NO_RIGHT;
    // Catching up first matters twice: a campaign may have completed since the last look, and one
    // that is paused gets its time set to now, so that resuming starts from here.
    const campaign = current(context).find(({ id }) => id === Number(context.params.id));
    if (!campaign) return refused('This campaign no longer exists');
    if (!from.includes(campaign.status)) return refused(`This campaign is ${campaign.status}`);
    // Without recipients there would be nothing to send, as with the seeded draft that has 0.
    if (to === 'running' && !campaign.recipients_count) return refused('This campaign has no recipients');
    campaign.status = to;
    return { success: true, message: '' };
  };

export const campaignAnswers: Answers = {
  'plug/SmsCampaigns/list': (context) => ({
    rows: current(context)
      .filter(({ status }) => !context.params.status || status === context.params.status)
      .map(({ at: _, ...campaign }) => campaign),
  }),
  'plug/SmsCampaigns/start': steering(['draft'], 'running'),
  'plug/SmsCampaigns/pause': steering(['running'], 'paused'),
  'plug/SmsCampaigns/resume': steering(['paused'], 'running'),
  'plug/SmsCampaigns/cancel': steering(['scheduled', 'running', 'paused'], 'cancelled'),
  'plug/SmsCampaigns/stats': (context) => {
    const campaign = current(context).find(({ id }) => id === Number(context.params.id));
    if (!campaign) return refused('This campaign no longer exists');
    const { recipients_count: total, sent_count: sent, delivered_count: delivered, failed_count: failed } = campaign;
    // Pending is what remains of the total: 640 less 6, 226 and 10 leaves 398.
    return { success: true, data: { total, sent, delivered, failed, pending: total - sent - delivered - failed } };
  },
};
