import { useState, type ComponentProps } from 'react';
import { StyleSheet } from 'react-native';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useBack } from '@/core/navigation/use_back';
import { useDraft } from '@/core/state/forms';
import { useLateTaps } from '@/core/state/late_taps';
import { useWrite } from '@/core/state/write';
import { Button, RateBar, SaveBar, Screen, useAskBeforeLeaving, useTones } from '@/kit';
import { MAY_EXIST } from '@/kit/records/records';
import { Moving } from '@/platform/moving';

import { createTask } from '../api/tasks';
import { lacksOf, newDraft, toSave, type Lacks } from '../editor/task_draft';
import { useTaskVehicles } from '../editor/task_vehicles';
import { NOBODY } from '../recipients/recipients';
import { useRecipients } from '../recipients/use_recipients';
import { DetailsStep, OptionsStep, RecapStep, TypeStep, VehiclesStep } from './steps';
import { WelcomeStep } from './welcome_step';

const STEPS: readonly { name: string; View: typeof DetailsStep; asks?: readonly (keyof Lacks)[] }[] = [
  { name: 'type', View: TypeStep },
  { name: 'details', View: DetailsStep, asks: ['name', 'threshold'] },
  { name: 'vehicles', View: VehiclesStep, asks: ['vehicles'] },
  { name: 'options', View: OptionsStep },
  { name: 'recap', View: RecapStep },
];

const WITH_WELCOME = [{ name: 'welcome', View: WelcomeStep }, ...STEPS];

const COMING = { kind: 'show', after: 0, lasting: 280 } as const;

/** Makes a maintenance task, one question after the other. */
export function TaskWizardScreen({ route, navigation }: ScreenProps<'TaskWizard'>) {
  const { date, onboarding } = route.params ?? {};
  const t = useT();
  const { tint } = useTones();
  const [opened] = useState(() => newDraft(date));
  const form = useDraft('new task', opened);
  const vehicles = useTaskVehicles();
  const recipients = useRecipients(NOBODY);
  const { write, busy } = useWrite();
  const [isDone, setDone] = useState(false);
  const [place, setPlace] = useState(0);
  useAskBeforeLeaving(!isDone && (form.changed || recipients.changed), form.values.name.trim());

  const steps = onboarding ? WITH_WELCOME : STEPS;
  const { name, View, asks = [] } = steps[place]!;
  const isLast = place === steps.length - 1;
  const Bar = isLast ? LastBar : SaveBar;
  const back = () => {
    if (busy) return;
    if (place > 0) setPlace(place - 1);
    else navigation.goBack();
  };
  useBack(place > 0, back);

  const create = () => {
    const texts = { vehlist: vehicles.toSave(form.values.vehicles), ...recipients.toSave };
    write(() => createTask(toSave(form.values, texts)), {
      about: form.values.name.trim(),
      refused: 'Server refused the request.',
      unreachable: MAY_EXIST,
      done: () => setDone(true),
      back: true,
    });
  };
  const next = () => {
    const lacks = lacksOf(form.values);
    const lacking = asks.map((field) => lacks[field]).find(Boolean);
    if (lacking) Alert.alert(t('Error'), t(lacking));
    else if (isLast) create();
    else setPlace(place + 1);
  };

  return (
    <Screen
      title={t(onboarding ? 'First task' : 'New task')}
      count={`${place + 1}/${steps.length}`}
      onBack={back}
      page={name}
      bar={<RateBar label="Progress" rate={((place + 1) / steps.length) * 100} color={tint} height={5} />}
      footer={
        <Bar title={t(name === 'welcome' ? 'Start' : isLast ? 'Create task' : 'Next')} saving={busy} onPress={next}>
          <Button
            title={t(place ? 'Back' : 'Cancel')}
            variant="secondary"
            disabled={busy}
            onPress={back}
            style={styles.back}
          />
        </Bar>
      }
    >
      <Moving movement={COMING} style={styles.step}>
        <View form={form} vehicles={vehicles} recipients={recipients} />
      </Moving>
    </Screen>
  );
}

/** Comes to the place of the bar just pressed: a double tap there must not create what nobody has looked over. */
function LastBar({ onPress, ...bar }: ComponentProps<typeof SaveBar>) {
  const tap = useLateTaps();
  return <SaveBar {...bar} onPress={() => tap(onPress)} />;
}

const styles = StyleSheet.create({ step: { gap: 12 }, back: { flex: 0.5 } });
