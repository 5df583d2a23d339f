/*
 * Edits the rule by which drivers are rated. The rule is loaded into a draft that holds its
 * figures as text, and at saving faultOf checks that draft before ruleOf turns it back into
 * numbers. Fields and save bar wait for form.read, so the defaults cannot be stored over a rule
 * that failed to load.
 */
import { StyleSheet, View } from 'react-native';

import { Alert, useAppAlert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { useForm, type Form } from '@/core/state/forms';
import { useWrite } from '@/core/state/write';
import { Block, ChipRow, FormField, LoadedView, NumberField, SaveBar, Screen, Text, useAskBeforeLeaving } from '@/kit';
import { Sign } from '@/kit/look/sign';

import { DEFAULT_SCORE_SETTINGS, getScoreSettings, saveScoreSettings } from '../../api/score_settings';
import { draftOf, faultOf, LIMITS, PENALTIES, ruleOf, type RuleDraft } from './rule_draft';

/**
 * The value is a fraction and the name a percentage, so 0.05 reads "5 %". Rounding keeps the name
 * whole where the product is not.
 */
const THRESHOLDS = [0, 0.05, 0.1, 0.15, 0.2, 0.25].map((value) => ({ value, name: `${Math.round(value * 100)} %` }));
const DEFAULTS = draftOf(DEFAULT_SCORE_SETTINGS);

/** How the account rates its drivers. */
export function DriverScoreSettingsScreen() {
  const t = useT();
  const form = useForm('rating rule', async () => draftOf(await getScoreSettings()), DEFAULTS);
  const { save, busy } = useStoring(form);
  return (
    <Screen
      held={busy}
      title={t('Rating Rules')}
      footer={form.read && <SaveBar title={t('Save rules')} saving={busy} onPress={save} />}
    >
      <LoadedView of={{ ...form, data: form.read || undefined }} failure={t('Could not load')} withReason>
        {() => <RuleFields form={form} />}
      </LoadedView>
    </Screen>
  );
}

function useStoring({ values, changed, store, saved }: Form<RuleDraft>) {
  const t = useT();
  const { toast } = useAppAlert();
  const { write, busy } = useWrite();
  useAskBeforeLeaving(changed, t('Rating Rules'), busy);

  const save = () => {
    // Only the first fault is told, the name's before those of the figures, and nothing is sent
    // until there is none.
    const fault = faultOf(values);
    if (fault) return Alert.alert(t('Error'), `${t(fault.label)}: ${t(fault.error)}`);
    // The draft from store is laid over the shown values, because ruleOf reads every figure and
    // needs them all. A typed "2,5" goes out as 2.5 and an empty field as 0.
    write(() => store((draft) => saveScoreSettings(ruleOf({ ...values, ...draft }))), {
      about: t('Rating Rules'),
      done() {
        saved();
        toast(t('Rules saved'), { type: 'success' });
      },
      back: true,
    });
  };
  return { save, busy };
}

/**
 * The penalty rows come from PENALTIES, which rule_draft also converts and checks by. Their
 * visible label is a separate Text, so spoken gives each input its name.
 */
function RuleFields({ form: { field } }: { form: Form<RuleDraft> }) {
  const t = useT();
  return (
    <>
      <Block title={t('General')}>
        <FormField label="Rule Name" {...field('rulename')} placeholder={t('Rule name')} autoCapitalize="sentences" />
        <NumberField label="Monthly max score" {...LIMITS} {...field('totalscore')} />
      </Block>
      <Block title={t('Event penalties')}>
        {PENALTIES.map(({ code, label, glyph, color }) => (
          <View key={code} style={styles.penalty}>
            <Sign glyph={glyph} color={color} size={32} />
            <Text style={styles.label}>{t(label)}</Text>
            <View style={styles.points}>
              <NumberField spoken={t(label)} {...LIMITS} {...field(code)} />
            </View>
          </View>
        ))}
      </Block>
      <Block title={t('Overspeed penalty threshold')}>
        <ChipRow scroll={false} options={THRESHOLDS} {...field('301_threshold')} />
      </Block>
    </>
  );
}

const styles = StyleSheet.create({
  penalty: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  label: { flex: 1 },
  points: { width: 96 },
});
