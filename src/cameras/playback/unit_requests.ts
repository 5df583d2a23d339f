/** What a unit is asked besides playing. */
import { useEffect, useEffectEvent, useState } from 'react';

import { Alert } from '@/core/dialogs/alert_requests';
import { fill, useT } from '@/core/i18n';
import { useWrite } from '@/core/state/write';
import { refreshCameraFileList, uploadCameraFile } from '@/fleet/api/cameras';

import { isTaken } from '../frame/unit_status';
import { expectUpload } from '../frame/uploads';
import { fileNameAt, type Recordings } from './recordings';

/** The unit answers at once, and sends its list some seconds later. */
const READ_AFTER = 5000;
const COOL_DOWN = 15_000;

export type Refresh = ReturnType<typeof useRefresh>;

/** Has the unit send its list of recordings anew; `reload` then reads whatever is chosen by that time. */
export function useRefresh(vindex: number, reload: () => void) {
  const t = useT();
  const { write, busy } = useWrite();
  const [step, setStep] = useState<'waiting' | 'cooling'>();
  const read = useEffectEvent(reload);

  useEffect(() => {
    if (!step) return;
    const goOn = () => {
      if (step === 'waiting') read();
      setStep(step === 'waiting' ? 'cooling' : undefined);
    };
    const timer = setTimeout(goOn, step === 'waiting' ? READ_AFTER : COOL_DOWN - READ_AFTER);
    return () => clearTimeout(timer);
  }, [step]);

  return {
    syncing: busy || step === 'waiting',
    disabled: busy || step !== undefined,
    handleRefresh: () =>
      write(() => refreshCameraFileList(vindex), {
        unreachable: 'Cannot contact the device',
        done({ status }) {
          if (isTaken(status)) setStep('waiting');
          else Alert.alert(t('Offline'), t('The device does not respond'));
        },
      }),
  };
}

export function useUpload(vindex: number, recordings: Recordings) {
  const t = useT();
  const { write, busy } = useWrite();

  /** `time`: when the recording started. */
  function handleUploadCurrent(time?: string) {
    if (time === undefined) return Alert.alert(t('No file'), t('Select a file to upload'));
    const name = fileNameAt(recordings, time);
    write(() => uploadCameraFile(vindex, name), {
      ask: {
        title: t('Upload to server'),
        text: `${t('Request the camera to upload this file?')}\n\n${name}`,
        accept: t('Upload'),
      },
      ended: expectUpload,
      done({ status }) {
        if (isTaken(status))
          Alert.alert(t('Request sent'), fill(t('The file will soon stand under {0}.'), t('Medias')));
        else Alert.alert(t('Offline'), t('Camera does not respond.'));
      },
    });
  }

  return { uploading: busy, handleUploadCurrent };
}
