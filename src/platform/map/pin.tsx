import Svg, { Circle, Path } from 'react-native-svg';

/** The plain pin; its tip is the middle of its lower edge. */
export function Pin({ color = '#ef4444' }: { color?: string }) {
  return (
    <Svg width={30} height={40} viewBox="0 0 30 40">
      <Path
        d="M15 39C15 39 28 24.5 28 14.5A13 13 0 0 0 2 14.5C2 24.5 15 39 15 39Z"
        fill={color}
        stroke="#fff"
        strokeWidth={2}
      />
      <Circle cx={15} cy={14.5} r={5} fill="#fff" />
    </Svg>
  );
}
