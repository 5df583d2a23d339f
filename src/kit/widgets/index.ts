export { AlertCard, VehicleCard } from './cards';
export { Button, type ButtonProps } from '../buttons/button';
export { Input, SearchBar } from './inputs';
export { Avatar, Badge, Divider, StatusDot, type VehicleStatus } from './marks';
export { Card, EmptyState } from './panels';
