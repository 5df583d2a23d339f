export { AlertCard, VehicleCard } from './cards';
export { Button, type ButtonProps } from './button';
export { Input, SearchBar } from './inputs';
export { Avatar, Badge, Divider, StatusDot, type VehicleStatus } from './marks';
export { Card, EmptyState } from './panels';
