import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import { integer } from '@/core/server/read';
import { Refused } from '@/core/server/replies';
import { useWrite, type Agree } from '@/core/state/write';
import { Block, Button, FormField, Text } from '@/kit';

import type { FaceIdHandle } from './face_id_detector';
import { faceId } from './face_store';

export interface NewDriver {
  name: string;
  id: string;
}

interface EnrollCardProps {
  /** As typed. */
  driver: NewDriver;
  onChange: (driver: NewDriver) => void;
  /** The camera and the models are there. */
  canCapture: boolean;
  enroll: FaceIdHandle['enrollNow'];
  onClose: () => void;
}

/** Takes a driver's face from the front camera. */
export function EnrollCard({ driver, onChange, canCapture, enroll, onClose }: EnrollCardProps) {
  const t = useT();
  const { write, busy } = useWrite();
  const [progress, setProgress] = useState(0);

  const capture = () => {
    const id = integer(driver.id);
    const name = driver.name.trim();
    if (id <= 0) return Alert.alert(t('Invalid ID'), t('Enter a positive numeric ID'));
    if (!name) return Alert.alert(t('Name required'));

    setProgress(0);
    const work = async (agree: Agree) => {
      const taken = (await faceId.listEnrolled()).find(({ driverId }) => driverId === id);
      if (taken && taken.name !== name) {
        await agree({ title: t('The record already exists'), text: `ID ${id}: ${taken.name} → ${name}`, danger: true });
      }
      const isEnrolled = await enroll(id, name, (done, total) => setProgress(Math.round((done * 100) / total)));
      if (!isEnrolled) throw new Refused('Face not detected or camera unavailable');
    };
    write(work, {
      about: name,
      title: t('Enrollment failed'),
      tell: { title: t('Enrollment successful'), text: `${driver.name} (ID ${id}) ${t('registered')}` },
      done() {
        onChange({ name: '', id: '' });
        onClose();
      },
    });
  };

  return (
    <Block title={t('NEW DRIVER')}>
      <FormField
        spoken={t('Driver name')}
        placeholder={t('Driver name')}
        autoCapitalize="words"
        value={driver.name}
        onChange={(name) => onChange({ ...driver, name })}
        disabled={busy}
      />
      <FormField
        spoken={t('ID (numeric)')}
        placeholder={t('ID (numeric)')}
        keyboardType="number-pad"
        value={driver.id}
        onChange={(id) => onChange({ ...driver, id })}
        disabled={busy}
      />
      {busy && (
        <Text accessibilityLiveRegion="polite" variant="caption" tone="quiet">
          {`${t('Capture')} ${progress}%…`}
        </Text>
      )}
      <View style={styles.buttons}>
        <Button title={t('Cancel')} variant="secondary" onPress={onClose} disabled={busy} style={styles.cancel} />
        <Button
          title={busy ? t('Capturing…') : t('Capture & save')}
          onPress={capture}
          busy={busy}
          disabled={!canCapture}
          style={styles.capture}
        />
      </View>
    </Block>
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', gap: 10 },
  cancel: { flex: 2 },
  capture: { flex: 3 },
});
