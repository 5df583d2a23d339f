/*
 * Shows the panel for one vehicle: a header that can be dragged, a tab bar, the content of the
 * chosen tab and the action buttons. The outer component draws nothing without a vehicle; the
 * inner one holds the chosen tab, the day's alerts and the sheet's motion. Touches on the header
 * feed the motion, which moves the panel and may end in the same close callback as the close
 * button. Other presses go straight to the host's callbacks.
 */
import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { Animated, StyleSheet, useWindowDimensions, View, type GestureResponderEvent } from 'react-native';

import { useLoad } from '@/core/state/load';
import { usePoll } from '@/core/state/poll';
import { TabBar, TONES, useTones } from '@/kit';

import { fetchVehicleAlerts } from '../../api/alarms';
import type { VehicleRecord } from '../../api/vehicles';
import { ActionBar } from './action_bar';
import { AlertsTab } from './alerts_tab';
import { SheetHeader } from './header';
import { SheetMotion } from './motion';
import { SHEET_PART, standsBeside } from './room';
import { DriverTab, InputsTab, PositionTab, VehicleTab } from './tabs';

/**
 * Built anew from the number of alerts, which sets the last tab's count; at 0 it also loses its
 * amber colour.
 */
const tabsOf = (alerts: number) =>
  [
    { value: 'position', icon: 'location', label: 'Position' },
    { value: 'vehicle', icon: 'road-truck', label: 'Vehicle' },
    { value: 'driver', icon: 'user', label: 'Driver' },
    { value: 'io', icon: 'power-plug', label: 'I/O', narrow: true },
    { value: 'alerts', icon: 'warning', label: 'Alerts', count: alerts, color: alerts ? TONES.amber : undefined },
  ] as const;

/**
 * Taken from the table, so a misspelt tab fails to compile. A new entry there also needs its own
 * line in the content below.
 */
type SheetTab = ReturnType<typeof tabsOf>[number]['value'];

export interface VehicleInfoSheetProps {
  /** None draws nothing. */
  vehicle?: VehicleRecord | null;
  /**
   * Called by the close button and by a drag that ends in closing. The host must then take the
   * vehicle away, as the sheet does not hide itself.
   */
  onClose?: () => void;
  onCenter?: (vehicle: VehicleRecord) => void;
  onFollow?: (vehicle: VehicleRecord) => void;
  onTrace?: (vehicle: VehicleRecord) => void;
  onCamera?: (vehicle: VehicleRecord) => void;
  onDetail?: (vehicle: VehicleRecord) => void;
  /**
   * Gets the coordinates of the pressed alert.
   */
  onShowAlert?: (latitude: number, longitude: number) => void;
}

/** All tabs are as high, so that none jumps away from the finger. */
const TALLEST = 380;
/**
 * The limits of the width when the sheet stands at the side: a share of the screen that comes to
 * 280 is raised to 300, and one of 400 is cut to 360.
 */
const NARROWEST = 300;
const WIDEST = 360;

/** A vehicle's panel over the lower part of the map, or at its left on a phone that lies on its side. Its host keeps the record current and acts on its buttons. */
export function VehicleInfoSheet({ vehicle, ...actions }: VehicleInfoSheetProps) {
  // The split lets OpenSheet call its hooks with a vehicle at hand. Without a vehicle it is
  // unmounted, so its tab and its motion start afresh at the next opening.
  return vehicle ? <OpenSheet vehicle={vehicle} {...actions} /> : null;
}

/**
 * The intersection removes null and undefined from the vehicle's type.
 */
type OpenSheetProps = VehicleInfoSheetProps & { vehicle: VehicleRecord };

/**
 * What remains in actions are the callbacks for the action bar.
 */
function OpenSheet({ vehicle, onClose, onCenter, onShowAlert, ...actions }: OpenSheetProps) {
  const { vindex } = vehicle;
  const { colors } = useTones();
  const { width, height } = useWindowDimensions();
  // Stays as it is when the host swaps the vehicle, so two vehicles can be compared on the same
  // tab.
  const [tab, setTab] = useState<SheetTab>('position');
  // Loaded whichever tab is open, because the tab bar shows the count.
  const alerts = useLoad(vindex, () => fetchVehicleAlerts(vindex));
  usePoll(alerts, 60_000);
  // The initialiser runs only on the first render, so one motion object lasts as long as the open
  // sheet and a drag survives new records.
  const [motion] = useState(() => new SheetMotion());
  const close = useRef(onClose);

  // Runs after every render, so that a release calls the host's latest onClose and not the one
  // from when the drag was let go.
  useEffect(() => {
    close.current = onClose;
  });
  // Runs on opening and for another vehicle, but not when the same one gets a new record. As a
  // layout effect it comes before the frame is painted.
  useLayoutEffect(() => motion.appear(), [motion, vindex]);

  // The base style pins left and bottom. At the side, top 0 adds the full height and only the
  // width is set; otherwise right 0 adds the full width and the height is limited to 380.
  return (
    <Animated.View
      style={[
        styles.sheet,
        standsBeside(height)
          ? { top: 0, width: Math.min(Math.max(width * SHEET_PART, NARROWEST), WIDEST) }
          : { right: 0, height: Math.min(height * SHEET_PART, TALLEST) },
        { backgroundColor: colors.surface, transform: [{ translateY: motion.offset }] },
      ]}
    >
      <View
        onStartShouldSetResponderCapture={(event) => {
          // The capture phase sees the touch before the buttons inside the header do. It notes
          // where the touch began and returns false, so that they can still take the press; the
          // header claims the gesture later, once isDragged says so.
          motion.begin(touchOf(event));
          return false;
        }}
        onStartShouldSetResponder={() => true}
        onMoveShouldSetResponder={(event) => motion.isDragged(touchOf(event))}
        onResponderMove={(event) => motion.drag(touchOf(event))}
        onResponderRelease={() => motion.release(() => close.current?.())}
        onResponderTerminate={() => motion.settle()}
      >
        <View style={[styles.handle, { backgroundColor: colors.disabled }]} />
        <SheetHeader vehicle={vehicle} onCenter={onCenter} onClose={onClose} />
      </View>
      <TabBar size="sm" tabs={tabsOf(alerts.data?.length ?? 0)} value={tab} onChange={setTab} />
      <View style={styles.content}>
        {tab === 'position' && <PositionTab vehicle={vehicle} />}
        {tab === 'vehicle' && <VehicleTab vehicle={vehicle} />}
        {tab === 'driver' && <DriverTab vehicle={vehicle} />}
        {tab === 'io' && <InputsTab vehicle={vehicle} />}
        {tab === 'alerts' && <AlertsTab key={vindex} alerts={alerts} onShowAlert={onShowAlert} />}
      </View>
      <ActionBar vehicle={vehicle} {...actions} />
    </Animated.View>
  );
}

/**
 * Measured on the page and not within the header, which moves along with the finger and would
 * distort the distance.
 */
const touchOf = ({ nativeEvent }: GestureResponderEvent) => ({ y: nativeEvent.pageY, at: nativeEvent.timestamp });

/**
 * The content takes the height left between tab bar and action bar, which keeps the action bar at
 * the bottom on every tab.
 */
const styles = StyleSheet.create({
  sheet: {
    position: 'absolute',
    left: 0,
    bottom: 0,
    borderTopLeftRadius: 18,
    borderTopRightRadius: 18,
    boxShadow: '0 -2px 12px #00000040',
  },
  handle: { alignSelf: 'center', width: 40, height: 4, marginTop: 6, borderRadius: 2 },
  content: { flex: 1 },
});
