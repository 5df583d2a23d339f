import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT, type Translate } from '@/core/i18n';
import { gotNoAnswer, Refused } from '@/core/server/replies';
import { useLoad } from '@/core/state/load';
import { usePoll } from '@/core/state/poll';
import { readAgain } from '@/core/state/record_writes';
import { soon } from '@/core/state/soon';
import { useWrite, type Agree } from '@/core/state/write';
import { Empty, LoadedList, Screen } from '@/kit';

import { listSmsCampaigns, steerSmsCampaign, type CampaignAction, type SmsCampaign } from '../api/sms';
import { CampaignCard } from './campaign_card';
import { ACTIONS, stateOf } from './campaign_states';

const WHILE_SENDING = 15_000;
const OTHERWISE = 300_000;
/** "Cancel" comes to the place of "Start": the second touch of a double tap must not press it. */
const LINGERS = 600;

/** The account's SMS to many: how far each is, and its start, pause and end. */
export function SmsCampaignsScreen() {
  const t = useT();
  const campaigns = useLoad('campaigns', listSmsCampaigns);
  const isSending = campaigns.data?.some(({ status }) => status === 'running');
  usePoll(campaigns, isSending ? WHILE_SENDING : OTHERWISE);
  const { write, running } = useWrite({ parallel: true });
  /** As they were before their last action, until they have been read again. */
  const [outdated, setOutdated] = useState<readonly SmsCampaign[]>([]);

  const act = (campaign: SmsCampaign, action: CampaignAction) =>
    write((agree) => Promise.all([steer(campaign, action, t, agree), pause(LINGERS)]), {
      key: campaign.id,
      title: t('SMS Campaigns'),
      about: campaign.name,
      refused: 'Update failed.',
      ended() {
        setOutdated((last) => [...last, campaign]);
        campaigns.reloadQuietly();
      },
    });

  return (
    <Screen
      title={t('SMS Campaigns')}
      count={campaigns.data?.length}
      onRefresh={campaigns.reload}
      refreshing={campaigns.loading}
      scroll={false}
    >
      <LoadedList
        of={campaigns}
        keyOf={({ id }) => id}
        renderItem={(campaign) => (
          <View style={styles.place}>
            <CampaignCard
              campaign={campaign}
              busy={running.includes(campaign.id) || (outdated.includes(campaign) && campaigns.reading)}
              onAction={outdated.includes(campaign) ? undefined : (action) => act(campaign, action)}
            />
          </View>
        )}
        empty={<Empty title={t('No campaign.')} />}
        withReason
      />
    </Screen>
  );
}

/**
 * Sends what the campaign offers by now, which may be another state than the one that was shown: an SMS to hundreds must not
 * go out twice, because a colleague was quicker or an answer was lost.
 */
async function steer(shown: SmsCampaign, action: CampaignAction, t: Translate, agree: Agree) {
  const read = async () => (await listSmsCampaigns()).find(({ id }) => id === shown.id);
  const isOffered = (campaign: SmsCampaign) => stateOf(campaign).actions.includes(action);
  await askAbout(shown, action, t, agree);
  const now = await readAgain(read);
  if (!isOffered(now)) throw new Refused(`${t('This has been changed meanwhile')}\n${now.name}: ${t(now.status)}`);
  // Asks again only if a colleague has changed what the answer was given for.
  await askAbout(now, action, t, agree);
  await steerSmsCampaign(shown.id, action).catch(async (failure: unknown) => {
    const found = gotNoAnswer(failure) ? await soon(read()) : undefined;
    if (!found || isOffered(found)) throw failure;
  });
}

async function askAbout(campaign: SmsCampaign, action: CampaignAction, t: Translate, agree: Agree) {
  const { question } = ACTIONS[action];
  if (!question) return;
  const { name, template, recipients } = campaign;
  const about = [
    name,
    template && `${t('Template')}: ${template}`,
    recipients > 0 && `${t('Recipients')}: ${recipients}`,
  ];
  await agree({
    title: t(question),
    text: about.filter(Boolean).join('\n'),
    accept: t(question),
    // "Cancel" would seem to end the campaign.
    decline: t('Back'),
    danger: action === 'cancel',
  });
}

const pause = (ms: number) => new Promise((done) => setTimeout(done, ms));

const styles = StyleSheet.create({ place: { marginHorizontal: 12, marginTop: 10 } });
