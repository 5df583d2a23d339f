import { useRef, useState } from 'react';

import { useT } from '@/core/i18n';
import { useInView } from '@/core/navigation/in_view';
import { useLoad } from '@/core/state/load';
import { Icon } from '@/core/theme/icon';
import { Button, Screen, UI_GLYPHS, useTones } from '@/kit';
import { askCameraPermission } from '@/platform/camera';

import { DetectedCard } from './detected_card';
import { EnrollCard } from './enroll_card';
import { EnrolledDrivers } from './enrolled_drivers';
import { FaceIdDetector, type FaceIdHandle, type FaceIdStatus } from './face_id_detector';
import { faceId, type FaceMatch } from './face_store';

/** Tells who is before the front camera, among the drivers that are enrolled on this phone. */
export function DriverIdScreen() {
  const t = useT();
  const { colors } = useTones();
  const inView = useInView();
  const detector = useRef<FaceIdHandle>(null);
  const camera = useLoad('camera', askCameraPermission, { once: true });
  const enrolled = useLoad('enrolled drivers', () => faceId.listEnrolled());
  const [status, setStatus] = useState<FaceIdStatus>('init');
  const [failure, setFailure] = useState('');
  const [attempt, setAttempt] = useState(0);
  const [match, setMatch] = useState<FaceMatch>();
  const [isAsking, setAsking] = useState(false);
  const [isEnrolling, setEnrolling] = useState(false);
  const [newDriver, setNewDriver] = useState({ name: '', id: '' });

  const isRefused = camera.data === false;
  const isReady = status === 'ready';
  const hindrance = () => {
    if (isRefused) return t('The camera permission was refused.');
    if (!isReady) return t(status === 'error' ? failure : 'Loading models…');
    return match && enrolled.data?.length === 0 ? t('No enrolled driver') : undefined;
  };

  const retry = () => (isRefused ? camera.reload() : setAttempt(attempt + 1));
  const identify = async () => {
    setMatch(undefined);
    setAsking(true);
    setMatch(await detector.current?.identifyNow());
    setAsking(false);
  };
  /** Who was recognised before may be another driver now. */
  const readAnew = () => {
    setMatch(undefined);
    enrolled.reloadQuietly();
  };

  return (
    <Screen>
      <FaceIdDetector
        key={attempt}
        ref={detector}
        mode={!camera.data || !inView ? 'off' : isEnrolling ? 'enroll' : 'identify'}
        onStatus={setStatus}
        onError={setFailure}
        onIdentify={setMatch}
        onEnrolled={readAnew}
      />
      <DetectedCard
        match={match}
        hindrance={hindrance()}
        action={
          isRefused || status === 'error'
            ? { title: t('Retry'), onPress: retry }
            : { title: t('Identify now'), onPress: identify, disabled: !isReady, busy: isAsking }
        }
      />
      {isEnrolling ? (
        <EnrollCard
          driver={newDriver}
          onChange={setNewDriver}
          canCapture={isReady}
          enroll={async (...driver) => Boolean(await detector.current?.enrollNow(...driver))}
          onClose={() => setEnrolling(false)}
        />
      ) : (
        <Button
          title={t('Enroll a new driver')}
          variant="secondary"
          icon={<Icon glyph={UI_GLYPHS.add} size={18} color={colors.text} />}
          onPress={() => setEnrolling(true)}
        />
      )}
      <EnrolledDrivers
        drivers={enrolled.data ?? []}
        onRemove={async ({ driverId }) => {
          await faceId.remove(driverId);
          readAnew();
        }}
      />
    </Screen>
  );
}
