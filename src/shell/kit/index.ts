/**
 * What every screen is made of. `label` and `hint` are English texts that a block translates itself; titles, values,
 * messages and placeholders are shown as they are given. The first page imports from the files themselves: this one
 * runs them all.
 */
export { Badge, Button, Card } from '../widgets';
export { ChipRow, Segments } from './choices';
export { DateField, PeriodBar } from './dates';
export { RateBar, Pill, StatBand } from './figures';
export { FormField, NumberField } from './fields';
export { elapsedLabel, fmtDate, fmtDateTime, fmtTime, rateColor } from './format';
export { UI_GLYPHS } from './glyphs';
export { IconButton, SaveBar } from './buttons';
export { List } from './list';
export { numberText, readNumber, type NumberLimits } from './number_text';
export { PickerButton, PickerSheet, SelectField, type PickerOption } from './pickers';
export { Chevron, InfoRow, ListRow, SectionTitle } from './rows';
export { Screen, ScreenHeader } from './screen';
export { SearchField } from './search_field';
export { Sheet } from './sheet';
export { Empty, EmptyState, Failed, Loading } from './states';
export { FormSwitch } from './switches';
export { TabBar } from './tab_bar';
export { useTones } from '../widgets/tones';
