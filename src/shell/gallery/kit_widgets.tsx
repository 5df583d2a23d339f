import { useState } from 'react';
import { View } from 'react-native';

import { useColors } from '@/core/theme/theme';
import { TONES } from '@/core/theme/tones';
import {
  AlertCard,
  Avatar,
  Card,
  Divider,
  EmptyState,
  Input,
  SearchBar,
  StatusDot,
  VehicleCard,
  type VehicleStatus,
} from '@/kit/widgets';

const STATUSES: VehicleStatus[] = ['online', 'idle', 'alert', 'offline'];
const ALERTS = ['overspeed', 'impact', 'zone', 'dms', 'sos', 'fuel', 'other'];
const nothing = () => {};

export function WidgetSamples() {
  const { surface } = useColors();
  const [text, setText] = useState('');
  return (
    <>
      <Card title="Inputs" subtitle="Outside the forms">
        <View style={{ gap: 12 }}>
          <SearchBar value={text} onChangeText={setText} />
          <Input label="Name" value={text} onChangeText={setText} placeholder="Your name" />
          <Input label="Password" isPassword defaultValue="secret" />
          <Input label="Code" error="The code is wrong" defaultValue="1234" />
        </View>
      </Card>
      <Card title="Marks">
        <View style={{ flexDirection: 'row', alignItems: 'center', gap: 16 }}>
          {STATUSES.map((status) => (
            <StatusDot key={status} status={status} pulse />
          ))}
          <Avatar name="Awa Ndiaye" />
          <Avatar color={TONES.deepGreen} size={32} />
        </View>
        <Divider spacing={12} />
        <EmptyState title="No record" message="Nothing happened on this day." />
      </Card>
      <View style={{ backgroundColor: surface }}>
        <VehicleCard tag="LT 4587 A" speed={64} driver="Awa Ndiaye" lastUpdate="10:42" connected onPress={nothing} />
        <VehicleCard tag="CE 120 BB" alert connected lastUpdate="10:40" onPress={nothing} />
        <VehicleCard tag="OU 33 C" onPress={nothing} />
        {ALERTS.map((type, position) => (
          <AlertCard
            key={type}
            type={type}
            title={`Alert: ${type}`}
            vehicleTag="LT 4587 A"
            time="10:42"
            description="Boulevard de la Liberté"
            read={position > 2}
            onPress={nothing}
          />
        ))}
      </View>
    </>
  );
}
