/*
 * Lists the SMS gateways as searchable cards, with a form to add or change one and a swipe action
 * to delete one. `useRecords` ties these together: it takes the list and delete calls and hands
 * back the loaded rows, the record being edited and the handlers that the page and its cards pass
 * on. The form is mounted only while `editing` is set, and the engine choices it offers are loaded
 * by the screen and handed down.
 */
import { useT } from '@/core/i18n';
import { useChoices } from '@/core/state/choices';
import { Empty, ListPage, nameOf, Pill, Pills, TONES, useRecords } from '@/kit';
import { DELETE } from '@/kit/lists/swipe_row';
import { screenFav } from '@/kit/menu/favourites';
import { administered } from '@/kit/pages/administered';
import { SwipeCard } from '@/kit/records/swipe_card';

import { deleteSmsGateway, listSmsGateways } from '../../api/hotline/gateways';
import { HOTLINE_ACCENT, HOTLINE_COLORS, HOTLINE_GLYPHS } from '../../kit';
import { engineOptions } from '../shared/engine_options';
import { GatewayForm } from './gateway_form';

/**
 * `SmsGateways` can be passed here, above its body, because function declarations are hoisted. As
 * a `const` arrow it would not be set yet when this line runs.
 */
export const HotlineSmsGatewaysScreen = administered('SMS Gateway', SmsGateways);

const LOOK = { label: 'SMS Gateway', glyph: HOTLINE_GLYPHS.smsGateway, color: HOTLINE_COLORS.smsGateway };

/** The accounts with SMS engines through which the platform sends. */
function SmsGateways() {
  const t = useT();
  const title = t('SMS Gateway');
  const { loaded, editing, add, presses, askToDelete } = useRecords({
    title,
    question: t('Delete'),
    list: listSmsGateways,
    remove: deleteSmsGateway,
    called: nameOf,
    asks: (name) => `${name} — ${t('Delete this gateway?')}`,
    failure: { reasons: { IN_USE: 'This gateway is used by an account.' } },
  });
  // Held by the screen and not by the form, so the choices outlive a form that is closed and
  // opened again.
  const engines = useChoices(engineOptions);
  // Empty until the first load, so the figures start at 0. One gateway may count under both
  // Default and In use: these two need not add up to the first figure.
  const gateways = loaded.data ?? [];

  return (
    <ListPage
      favourite={screenFav('HotlineSmsGateways', LOOK)}
      title={title}
      figures={[
        { label: 'Gateways', value: gateways.length, color: HOTLINE_COLORS.smsGateway },
        { label: 'Default', value: gateways.filter((one) => one.defaut_engine).length, color: HOTLINE_ACCENT },
        { label: 'In use', value: gateways.filter(({ used }) => used).length, color: TONES.darkGreen },
      ]}
      of={loaded}
      placeholder={t('Search...')}
      searched={({ name, class_name, senderid }) => [name, class_name, senderid]}
      renderCard={(gateway) => (
        <SwipeCard
          title={nameOf(gateway)}
          subtitle={[gateway.class_name, gateway.senderid].filter(Boolean).join(' · ')}
          sign={LOOK}
          onPress={presses(gateway).onPress}
          actions={[{ ...DELETE, onPress: () => askToDelete(gateway) }]}
        >
          {gateway.defaut_engine || gateway.used ? (
            <Pills>
              {gateway.defaut_engine && <Pill title={t('Default')} color={HOTLINE_ACCENT} filled />}
              {gateway.used && <Pill title={t('In use')} color={TONES.darkGreen} />}
            </Pills>
          ) : null}
        </SwipeCard>
      )}
      empty={
        <Empty
          glyph={HOTLINE_GLYPHS.smsGateway}
          title={t('No gateway')}
          subtitle={t('Add an SMS engine to send messages.')}
        />
      }
      onAdd={add}
    >
      {editing && <GatewayForm editing={editing} engines={engines} />}
    </ListPage>
  );
}
