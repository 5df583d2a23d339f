/**
 * Badge, Button and Card come with the kit's index, and Avatar from here. In place of the others take:
 * - FormField for Input, SearchField for SearchBar;
 * - Empty for EmptyState;
 * - ListRow or RecordCard for VehicleCard and AlertCard; rows need no Divider;
 * - Pill for StatusDot.
 */
export { AlertCard, VehicleCard } from './cards';
export { Button, type ButtonProps } from '../buttons/button';
export { Input, SearchBar } from './inputs';
export { Avatar, Badge, Divider, StatusDot, type VehicleStatus } from './marks';
export { Card, EmptyState } from './panels';
