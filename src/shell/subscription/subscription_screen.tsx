/*
 * Shows the state of the signed-in account's subscription and the ways to renew it. The expiry is
 * read once per render from the user record and given to both the status panel and the list below
 * it, so the two cannot disagree about the day. Accounts without a limit see `Never` and no
 * renewal part; an unreadable date still gets one, with `Unknown` as its status and a dash for the
 * day.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { config } from '@/config';
import { useT } from '@/core/i18n';
import { useAuth } from '@/core/session/session';
import { encodeText } from '@/core/text/encode';
import { Icon } from '@/core/theme/icon';
import { useColors, useTheme } from '@/core/theme/theme';
import { Screen, SectionTitle, Text, useTones } from '@/kit';
import { device } from '@/platform/device';

import { dayText, readExpiry, statusOf, type Expiry } from './expiry';
import { ActionRow, Row } from './rows';

/** How long the account may use the platform, and how to renew that. */
export function SubscriptionScreen() {
  const t = useT();
  const colors = useColors();
  const { user } = useAuth();
  // Without a user there is no record to read. The return has to stay below the hooks, which React
  // needs in the same order on each render.
  if (!user) return null;
  // Counted against the clock at this render; no timer renews it while the page stays open.
  const expiry = readExpiry(user.expire);
  // Empty fields become a dash, and so does an account ID of 0. The partner line needs the number
  // 1 itself, as the comparison does not convert.
  return (
    <Screen title={t('Subscription')}>
      <Panel>
        <Status expiry={expiry} />
      </Panel>
      <Panel>
        <Row label={t('Account')} value={user.username || '-'} colors={colors} />
        <Row label={t('Company')} value={user.company || '-'} colors={colors} />
        <Row label={t('Account ID')} value={String(user.accid || '-')} colors={colors} />
        {user.partner === 1 && <Row label={t('Type')} value={t('Partner')} colors={colors} />}
        <Row label={t('Expires on')} value={expiry.unlimited ? t('Never') : dayText(expiry.date)} colors={colors} />
      </Panel>
      {!expiry.unlimited && <Renewal />}
    </Screen>
  );
}

/**
 * Turns the expiry into one large line with a matching icon. A count stands before the label, as
 * in `7 days remaining`; it is never 0, because `statusOf` gives the last day a label without a
 * count.
 */
function Status({ expiry }: { expiry: Expiry }) {
  const t = useT();
  const { colors, ink } = useTones();
  const { label, count, color, icon } = statusOf(expiry, colors);
  return (
    <View accessible style={styles.status}>
      <View style={[styles.circle, { backgroundColor: `${color}22` }]}>
        <Icon name={icon} size={28} color={color} />
      </View>
      <View style={styles.texts}>
        <Text variant="small" tone="quiet">
          {t('Status')}
        </Text>
        <Text variant="headline" weight="heavy" color={ink(color)}>
          {count ? `${count} ${t(label)}` : t(label)}
        </Text>
      </View>
    </View>
  );
}

/**
 * Each row shows in its subtitle the number, address or page that a press opens, so both come from
 * the same configured value.
 */
function Renewal() {
  const t = useT();
  const colors = useColors();
  const { salesPhone, contactEmail, renewalSite } = config;
  const renewalPage = `${renewalSite}/renew`;
  // The translated subject may hold spaces or accents, which have to be encoded before they go
  // into the `mailto:` query.
  const subject = encodeText(t('Subscription renewal'));
  // Where nothing dials or writes, the number and the address stand there to be read.
  const open = (address: string) => () => void device.openAddress(address).catch(() => {});
  return (
    <View>
      <SectionTitle title={t('Renewal').toUpperCase()} />
      <Panel>
        <ActionRow
          label={t('Call commercial team')}
          sub={salesPhone}
          icon="phone1"
          onPress={open(`tel:${salesPhone}`)}
          colors={colors}
        />
        <ActionRow
          label={t('Email')}
          sub={contactEmail}
          icon="mail"
          onPress={open(`mailto:${contactEmail}?subject=${subject}`)}
          colors={colors}
        />
        <ActionRow
          label={t('Online renewal')}
          sub={renewalPage}
          icon="tnv_web"
          onPress={open(renewalPage)}
          colors={colors}
          last
        />
      </Panel>
    </View>
  );
}

/**
 * A rounded surface in the theme's colours. Its hidden overflow also cuts the background of a
 * pressed row to the round corners.
 */
function Panel({ children }: { children: ReactNode }) {
  const { colors, shadows } = useTheme().theme;
  return <View style={[styles.panel, shadows.sm, { backgroundColor: colors.surface }]}>{children}</View>;
}

const styles = StyleSheet.create({
  panel: { borderRadius: 16, overflow: 'hidden' },
  status: { flexDirection: 'row', alignItems: 'center', gap: 16, padding: 16 },
  circle: { width: 56, height: 56, borderRadius: 28, alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1, minWidth: 0, gap: 2 },
});
