/*
 * Draws the traffic signs and picks one by the type of a road sign. Those with a number are
 * components that take a speed; the others are fixed drawings that `sign` wraps once, when the
 * module loads, so that only their size varies. All use the square of 100 × 100 of `Sign`, and
 * later elements are painted over earlier ones. `TrafficSignIcon` is the way in for a type that is
 * known only at run time.
 */
import { createElement } from 'react';
import { Circle, Path, Rect } from 'react-native-svg';

import { table } from '@/core/text/table';

import {
  BLUE,
  BlueSquare,
  DangerTriangle,
  Disc,
  Figure,
  INK,
  RED,
  sign,
  Sign,
  WHITE,
  WhiteDisc,
  SignText,
  type SignProps,
} from './sign_frames';

interface SpeedSignProps extends SignProps {
  /** In km/h. */
  speed: number;
}

const GRAY = '#999';
const BAR = '#333';

/** Three digits need smaller ones. */
const digits = (speed: number, usual: number) => (speed >= 100 ? 35 : usual);

/**
 * The ring is 9 wide and leaves a disc of radius 40 for the digits: 90 is written at 42.5, 110 at
 * 35.
 */
export function SpeedLimitSign({ speed, size }: SpeedSignProps) {
  return (
    <Sign size={size}>
      <WhiteDisc color={RED} width={9}>
        <SignText size={digits(speed, 42.5)} color={INK}>{`${speed}`}</SignText>
      </WhiteDisc>
    </Sign>
  );
}

export function EndSpeedLimitSign({ speed, size }: SpeedSignProps) {
  // The bar comes after the digits, so it strikes them through.
  return (
    <Sign size={size}>
      <WhiteDisc color={BAR} width={4}>
        <SignText size={digits(speed, 42)} color={GRAY}>{`${speed}`}</SignText>
        <Path d="M17 83L83 17" stroke={BAR} strokeWidth={6} />
      </WhiteDisc>
    </Sign>
  );
}

export function MinSpeedSign({ speed, size }: SpeedSignProps) {
  return (
    <Sign size={size}>
      <Disc color={BLUE}>
        <SignText size={digits(speed, 42)} color={WHITE}>{`${speed}`}</SignText>
      </Disc>
    </Sign>
  );
}

/** From behind: a roof with its window, a body, two wheels. */
const CAR =
  'M5 14L8 4Q9 1 12 1H18Q21 1 22 4L25 14Q28 15 28 19V27H25V31H20V27H10V31H5V27H2V19Q2 15 5 14Z' +
  'M8.5 13H21.500L19.5 5.500H10.500Z';

/**
 * The path of the car spans 2 to 28, so at 1.15 the cars reach from about 18 to 48 and from 52 to
 * 82, side by side around the middle. The even-odd rule leaves the window open.
 */
export const NoOvertakingSign = sign(
  <WhiteDisc color={RED} width={9}>
    <Path d={CAR} transform="translate(16 31) scale(1.15)" fill={INK} fillRule="evenodd" />
    <Path d={CAR} transform="translate(50 31) scale(1.15)" fill={RED} fillRule="evenodd" />
  </WhiteDisc>,
);

export const NoEntrySign = sign(
  <Disc color={RED}>
    <Rect x={18} y={40} width={64} height={20} rx={3} fill={WHITE} />
  </Disc>,
);

export const StopSign = sign(
  <>
    <Path d="M30 3H70L97 30V70L70 97H30L3 70V30Z" fill={RED} stroke={WHITE} strokeWidth={3} strokeLinejoin="round" />
    <SignText size={30} color={WHITE}>
      STOP
    </SignText>
  </>,
);

/**
 * The order matters: the lens lies on the box and its glint on the lens. The pole begins at 62,
 * one unit inside the box, so that no gap shows.
 */
export const RadarSign = sign(
  <>
    <Circle cx={50} cy={50} r={45} fill={INK} stroke={RED} strokeWidth={6} />
    <Path d="M27 33L18 26M73 33L82 26M50 26V15" stroke="#ff0" strokeWidth={4} strokeLinecap="round" />
    <Rect x={28} y={33} width={44} height={30} rx={4} fill={WHITE} />
    <Rect x={46} y={62} width={8} height={18} fill={WHITE} />
    <Circle cx={50} cy={48} r={10} fill={BAR} />
    <Circle cx={47} cy={45} r={3} fill={WHITE} />
  </>,
);

export const PoliceCheckSign = sign(
  <Disc color={BLUE}>
    <Path d="M35 24Q50 12 65 24L62 32H38Z" fill={WHITE} />
    <Path d="M39 35H61Q61 50 50 50T39 35Z" fill={WHITE} />
    <Path d="M24 78V70Q24 57 38 55L50 64L62 55Q76 57 76 70V78Z" fill={WHITE} />
  </Disc>,
);

export const ParkingSign = sign(
  <BlueSquare>
    <SignText size={72} color={WHITE}>
      P
    </SignText>
  </BlueSquare>,
);

export const HospitalSign = sign(
  <BlueSquare>
    <SignText size={72} color={WHITE}>
      H
    </SignText>
  </BlueSquare>,
);

/**
 * The inner rectangle of the first path is a hole by the even-odd rule, through which the blue
 * shows as the window of the pump.
 */
export const FuelStationSign = sign(
  <BlueSquare>
    <Path d="M24 80V26Q24 20 30 20H52Q58 20 58 26V80ZM31 28V44H51V28Z" fill={WHITE} fillRule="evenodd" />
    <Path d="M19 81H63" stroke={WHITE} strokeWidth={6} strokeLinecap="round" />
    <Path
      d="M58 50H62Q67 50 67 55V66Q67 71 72 71T77 66V40L66 28"
      stroke={WHITE}
      strokeWidth={5}
      strokeLinecap="round"
      strokeLinejoin="round"
      fill="none"
    />
  </BlueSquare>,
);

/**
 * Shared by three signs, each of which places and scales it. The feet end at 94, which tells where
 * the ground comes to lie.
 */
const WALKER = {
  head: [54, 10, 9] as const,
  lines: 'M51 28L47 56L61 72L67 94M47 56L40 76L26 92M50 30L65 46L77 50M50 30L36 40L30 56',
};
/** Two bars of a crossing, below the walker. */
const CROSSING = 'M8 104H42M58 104H92';

/**
 * The two paths can be joined as strings since each part begins with an absolute move. The
 * crossing ends up at 10 + 104 × 0.7, about 83.
 */
export const PedestrianSign = sign(
  <BlueSquare>
    <Figure x={15} y={10} scale={0.7} color={WHITE} lines={WALKER.lines + CROSSING} head={WALKER.head} />
  </BlueSquare>,
);

export const GenericDangerSign = sign(
  <DangerTriangle>
    <Path d="M44 32H56L53.5 62H46.500Z" fill={INK} strokeLinejoin="round" />
    <Circle cx={50} cy={73} r={5.5} fill={INK} />
  </DangerTriangle>,
);

export const SpeedBumpSign = sign(
  <DangerTriangle>
    <Path d="M22 76H30C40 76 40 56 50 56S60 76 70 76H78V80H22Z" fill={INK} />
  </DangerTriangle>,
);

/**
 * Strokes shrink with the figure, so the smaller child gets a wider one: 10 × 0.46 is 4.6, 12 ×
 * 0.32 about 3.8. Both stand on one ground, as 37 + 94 × 0.46 and 50 + 94 × 0.32 are each about
 * 80.
 */
export const SchoolZoneSign = sign(
  <DangerTriangle>
    <Figure x={20} y={37} scale={0.46} lines={WALKER.lines} head={WALKER.head} width={10} />
    <Figure x={48} y={50} scale={0.32} lines={WALKER.lines} head={WALKER.head} width={12} />
  </DangerTriangle>,
);

export const RoadWorksSign = sign(
  <DangerTriangle>
    <Figure
      x={27}
      y={36}
      scale={0.46}
      head={[36, 10, 9]}
      lines="M34 28L44 54L30 72L22 94M44 54L58 70L60 94M34 30L50 44L66 46M50 60L76 34"
      shapes="M66 98L84 66L104 98Z"
    />
  </DangerTriangle>,
);

/**
 * An open line: without `fill="none"` SVG would fill it with black.
 */
export const PotholeSign = sign(
  <DangerTriangle>
    <Path d="M20 66H36L42 77L50 72L57 79L64 66H80" stroke={INK} strokeWidth={5} strokeLinejoin="round" fill="none" />
  </DangerTriangle>,
);

/**
 * Without a `head`, `Figure` draws no circle; the head of the animal is part of the filled shape,
 * and only the tail is a line.
 */
export const AnimalCrossingSign = sign(
  <DangerTriangle>
    <Figure
      x={27}
      y={38}
      scale={0.44}
      width={3}
      lines="M12 46L6 62"
      shapes="M14 40H60L72 20L70 8L80 16L96 26L92 34L80 34L74 54V92H66L64 64H34L30 92H22L18 62Q10 54 14 40Z"
    />
  </DangerTriangle>,
);

/**
 * The shaft ends at 44, inside the arrowhead whose base is at 46, so the two join without a gap.
 */
export const DangerousCurveSign = sign(
  <DangerTriangle>
    <Path d="M40 80V66Q40 58 47 56T54 47V44" stroke={INK} strokeWidth={7} fill="none" />
    <Path d="M43 46L54 32L65 46Z" fill={INK} />
  </DangerTriangle>,
);

export const PedestrianCrossingSign = sign(
  <DangerTriangle>
    <Figure x={27} y={33} scale={0.46} lines={WALKER.lines + CROSSING} head={WALKER.head} />
  </DangerTriangle>,
);

/**
 * The car ends at about 59 and the tracks begin at 63. The second track is the first one moved 12
 * to the right.
 */
export const SlipperyRoadSign = sign(
  <DangerTriangle>
    <Path d={CAR} transform="translate(37 33) scale(0.85)" fill={INK} fillRule="evenodd" />
    <Path
      d="M44 63Q36 68 43 73T40 82M56 63Q48 68 55 73T52 82"
      stroke={INK}
      strokeWidth={4}
      strokeLinecap="round"
      fill="none"
    />
  </DangerTriangle>,
);

/** By the types of road signs; what is missing here is a danger. */
const ICONS = table<typeof StopSign>({
  speed_bump: SpeedBumpSign,
  zone_school: SchoolZoneSign,
  zone_hospital: HospitalSign,
  zone_parking: ParkingSign,
  poi_fuel: FuelStationSign,
  radar_fixed: RadarSign,
  radar_mobile: RadarSign,
  control_police: PoliceCheckSign,
  pothole: PotholeSign,
  works: RoadWorksSign,
  stop: StopSign,
});

interface TrafficSignIconProps extends SignProps {
  type: string;
  /** In km/h. */
  speedLimit?: number;
}

/**
 * Passes its own usual size of 40 on, so the 48 of `Sign` does not apply here.
 */
export function TrafficSignIcon({ type, speedLimit, size = 40 }: TrafficSignIconProps) {
  // Handled before the table because this sign needs a number. A limit of 0 counts as none and
  // shows 50 too.
  if (type === 'speed_limit') return <SpeedLimitSign speed={speedLimit || 50} size={size} />;
  // The type may be any text, so only the table's own keys count: 'poi_garage' has no entry and
  // 'constructor' is not one, and both give the danger sign.
  return createElement((Object.hasOwn(ICONS, type) && ICONS[type]) || GenericDangerSign, { size });
}
