import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { MAY_EXIST } from '@/core/server/failure_texts';
import { gotNoAnswer } from '@/core/server/replies';
import { useDraft } from '@/core/state/forms';
import { useWrite } from '@/core/state/write';
import { writeGeozoneShape } from '@/fleet/shared/geozone_shape';
import { useVehicles } from '@/fleet/shared/vehicle_provider';
import {
  Button,
  centred,
  IconButton,
  SaveBar,
  Screen,
  Segments,
  Text,
  TONES,
  useAskBeforeLeaving,
  useTones,
} from '@/kit';
import { UI_GLYPHS } from '@/kit/look/glyphs';

import { limitFault, NO_LIMITS, readLimits } from '../zone_limits';
import { zoneMaker } from './create_zone';
import { hintFor, isNothing, nothing, shapeOf, withoutLast, type Drawing } from './drawing';
import { DrawingMap } from './drawing_map';
import { ZoneFields, type NewZone } from './zone_form';

const MODES = [
  { value: 'polygon', label: 'Polygon' },
  { value: 'circle', label: 'Circle' },
] as const;

const around = (latitude: number, longitude: number, span: number) => ({
  latitude,
  longitude,
  latitudeDelta: span,
  longitudeDelta: span,
});

/** Draws a new geozone on a map, and says what it is. */
export function GeozoneCreateScreen({ route }: ScreenProps<'GeozoneCreate'>) {
  const { gid = 0, center } = route.params ?? {};
  const t = useT();
  const { refreshGeozones } = useVehicles('refreshGeozones');
  const { write, busy } = useWrite();
  const [{ turn, make }, setZone] = useState(() => ({ turn: 0, make: zoneMaker() }));
  const [isInDoubt, setInDoubt] = useState(false);
  const [drawing, setDrawing] = useState<Drawing>(() => nothing('polygon'));
  const form = useDraft<NewZone>(['new zone', turn], {
    name: '',
    type: 1,
    color: TONES.blue,
    groupId: gid,
    ...NO_LIMITS,
  });
  const [showsForm, setShowsForm] = useState(false);
  const [isSaved, setSaved] = useState(false);
  useAskBeforeLeaving(!isSaved && (!isNothing(drawing) || form.changed), form.values.name.trim(), busy);

  const drawAnew = (mode: Drawing['mode']) => {
    setDrawing(nothing(mode));
    if (!isInDoubt) return;
    // The last one may be there: changed into another, that would take its place.
    setZone({ turn: turn + 1, make: zoneMaker() });
    setInDoubt(false);
  };

  const save = () => {
    const shape = shapeOf(drawing);
    const { type, color, groupId, ...typed } = form.values;
    const name = typed.name.trim();
    const fault = limitFault(typed, t);
    if (!shape) return Alert.alert(t('Error'), t('Please draw a shape first.'));
    if (!name) return Alert.alert(t('Error'), t('Name is required.'));
    if (fault) return Alert.alert(t('Error'), fault);
    const zone = { name, type, color, ...readLimits(typed), vertex: writeGeozoneShape(shape), show: 1 };
    const store = () =>
      make(zone, groupId).catch((failure: unknown) => {
        if (gotNoAnswer(failure)) setInDoubt(true);
        throw failure;
      });
    write(store, {
      about: name,
      refused: 'Server refused the request.',
      reasons: { EXISTS: 'This name already exists' },
      unreachable: MAY_EXIST,
      ended: () => void refreshGeozones(),
      done: () => setSaved(true),
      tell: { title: t('Saved'), text: t('Geozone created.') },
      back: true,
    });
  };

  return (
    <Screen
      held={busy}
      title={t('New geozone')}
      wide
      scroll={false}
      actions={
        <>
          <IconButton
            glyph="ccw"
            label="Undo last"
            disabled={busy || drawing.mode === 'circle' || isNothing(drawing)}
            onPress={() => setDrawing(withoutLast)}
          />
          <IconButton
            glyph={UI_GLYPHS.del}
            label="Clear"
            disabled={busy || isNothing(drawing)}
            onPress={() => drawAnew(drawing.mode)}
          />
        </>
      }
      bar={
        <View style={[styles.bar, centred]}>
          <Segments
            options={MODES}
            value={drawing.mode}
            onChange={(mode) => mode !== drawing.mode && !busy && drawAnew(mode)}
          />
        </View>
      }
      footer={
        showsForm ? (
          <SaveBar saving={busy} onPress={save}>
            <Button
              title={t('Back to map')}
              variant="secondary"
              disabled={busy}
              onPress={() => setShowsForm(false)}
              style={styles.half}
            />
          </SaveBar>
        ) : (
          <SaveBar title={t('Continue')} disabled={!shapeOf(drawing)} onPress={() => setShowsForm(true)}>
            <Extent drawing={drawing} />
          </SaveBar>
        )
      }
    >
      <View style={styles.map}>
        <DrawingMap
          start={center ? around(center.lat, center.lng, 0.02) : around(4.05, 9.7, 0.05)}
          drawing={drawing}
          color={form.values.color}
          onDraw={setDrawing}
        />
        {!showsForm && <Hint text={t(hintFor(drawing))} />}
      </View>
      {showsForm && (
        <ScrollView
          keyboardShouldPersistTaps="handled"
          style={styles.form}
          contentContainerStyle={[styles.fields, centred]}
        >
          <ZoneFields form={form} />
        </ScrollView>
      )}
    </Screen>
  );
}

function Hint({ text }: { text: string }) {
  const { colors } = useTones();
  return (
    <View pointerEvents="none" style={[styles.hint, { backgroundColor: colors.surface }]}>
      <Text accessibilityLiveRegion="polite" variant="caption" weight="semibold" style={styles.hintText}>
        {text}
      </Text>
    </View>
  );
}

/** How much has been drawn. */
function Extent({ drawing }: { drawing: Drawing }) {
  const t = useT();
  const text =
    drawing.mode === 'polygon'
      ? `${drawing.corners.length} ${t('vertices')}`
      : drawing.circle
        ? `${drawing.circle.radius} m`
        : '—';
  return (
    <View style={styles.extent}>
      <Text weight="semibold">{text}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { paddingHorizontal: 12, paddingVertical: 8 },
  map: { flex: 1, minHeight: 80, overflow: 'hidden' },
  hint: {
    position: 'absolute',
    top: 10,
    alignSelf: 'center',
    marginHorizontal: 12,
    paddingHorizontal: 14,
    paddingVertical: 8,
    borderRadius: 12,
    boxShadow: '0 2px 8px #00000033',
  },
  hintText: { textAlign: 'center' },
  form: { flexGrow: 0, flexShrink: 1, maxHeight: '60%' },
  fields: { padding: 16, gap: 14 },
  half: { flex: 1 },
  extent: { flex: 1, justifyContent: 'center' },
});
