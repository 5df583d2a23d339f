import { useState, type ComponentProps } from 'react';
import { StyleSheet } from 'react-native';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useBack } from '@/core/navigation/use_back';
import { MAY_EXIST } from '@/core/server/failure_texts';
import { useLateTaps } from '@/core/state/late_taps';
import { useWrite } from '@/core/state/write';
import { Button, RateBar, SaveBar, Screen, useAskBeforeLeaving, useTones } from '@/kit';
import { Moving } from '@/platform/moving';

import type { Lacks } from '../editor/task_draft';
import { useTaskForm } from '../editor/task_form';
import { taskMaker } from '../editor/task_writes';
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
  const filled = useTaskForm(undefined, date);
  const { changed, saved, lacks, toSave } = filled;
  const { write, busy } = useWrite();
  const [make] = useState(taskMaker);
  const [place, setPlace] = useState(0);
  useAskBeforeLeaving(changed, toSave.schedule_name, busy);

  const steps = onboarding ? WITH_WELCOME : STEPS;
  const { name, View, asks = [] } = steps[place]!;
  const isLast = place === steps.length - 1;
  const Bar = isLast ? LastBar : SaveBar;
  const back = () => {
    if (place > 0 && !busy) setPlace(place - 1);
    else navigation.goBack();
  };
  useBack(place > 0, back);

  const create = () =>
    write(() => make(toSave), {
      about: toSave.schedule_name,
      refused: 'Server refused the request.',
      unreachable: MAY_EXIST,
      done: saved,
      back: true,
    });
  const next = () => {
    const lacking = asks.map((field) => lacks[field]).find(Boolean);
    if (lacking) Alert.alert(t('Error'), t(lacking));
    else if (isLast) create();
    else setPlace(place + 1);
  };

  return (
    <Screen
      held={busy}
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
        <View {...filled} />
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
