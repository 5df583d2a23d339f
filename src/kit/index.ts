/**
 * What every screen is made of. `label` and `hint` are English texts that a block translates itself; titles, values,
 * messages and placeholders are shown as they are given. The first page imports from the files themselves: this one
 * runs them all.
 */
export { Badge, Button, Card } from './widgets';
export { Chip } from './fields/chip';
export { ChipRow, Segments } from './fields/choices';
export { DateField } from './fields/dates';
export { PeriodBar } from './fields/period_bar';
export { fmtAmount } from './values/amounts';
export { Fact } from './figures/fact';
export { Figure } from './figures/figure';
export { Legend } from './figures/legend';
export { MapTypeSwitch } from './fields/map_type_switch';
export { RateBar, Pill, StatBand } from './figures/figures';
export { FormField, NumberField } from './fields/fields';
export { dateWriter, elapsedLabel, fmtDate, fmtDateTime, fmtTime, rateColor } from './values/format';
export { UI_GLYPHS } from './look/glyphs';
export { IconButton, SaveBar } from './buttons/icon_button';
export { List } from './lists/list';
export { numberText, readNumber, type NumberLimits } from './values/number_text';
export { PickerButton, PickerSheet, SelectField, type PickerOption } from './fields/pickers';
export { Chevron, InfoRow, ListRow, SectionTitle } from './lists/rows';
export { Screen } from './frame/screen';
export { ScreenHeader } from './frame/screen_header';
export { centred } from './frame/width';
export { SearchField } from './fields/search_field';
export { Sheet } from './sheets/sheet';
export { Empty, EmptyState, Failed, Loading } from './states/states';
export { FormSwitch } from './fields/switches';
export { TabBar } from './frame/tab_bar';
export { InnerText, Text } from './look/text';
export { TEXT_SIZES } from '@/core/theme/text_sizes';
export { TONES } from '@/core/theme/tones';
export { Look } from './look/area_look';
export { useTones } from './look/tones';
