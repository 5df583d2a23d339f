/**
 * What most screens are made of; docs/kit.md says what to take for what, and where the rest is. `label` and `hint` are
 * texts of ours (`TextKey`), which the control translates. Names, titles, values, messages and placeholders are shown as
 * they are given. What the start shows imports from the files themselves: this one runs them all.
 */
export { TEXT_SIZES } from '@/core/theme/text_sizes';
export { TONES } from '@/core/theme/tones';
export { AddButton } from './buttons/add_button';
export { IconButton, SaveBar } from './buttons/icon_button';
export { CheckBox, CheckMark } from './fields/check_box';
export { Chip } from './fields/chip';
export { ChoiceButton, ChoiceRow } from './fields/choice_button';
export { ChipRow, Segments } from './fields/choices';
export { CountChips } from './fields/count_chips';
export { DateField } from './fields/dates';
export { FormField, NumberField } from './fields/fields';
export { MapTypeSwitch } from './fields/map_type_switch';
export { PeopleField } from './fields/people_field';
export { PeriodBar } from './fields/period_bar';
export { StepBar } from './fields/step_bar';
export { PickerButton, PickerSheet, SelectField, type PickerOption } from './fields/pickers';
export { SearchField } from './fields/search_field';
export { FormSwitch } from './fields/switches';
export { Fact } from './figures/fact';
export { Figure } from './figures/figure';
export { RateBar, Pill, StatBand } from './figures/figures';
export { Legend } from './figures/legend';
export { Screen } from './frame/screen';
export { ScreenHeader } from './frame/screen_header';
export { TabBar } from './frame/tab_bar';
export { centred } from './frame/width';
export { List } from './lists/list';
export { LoadedList, MorePages } from './lists/loaded_list';
export { Chevron, InfoRow, ListRow, SectionTitle } from './lists/rows';
export { Look } from './look/area_look';
export { UI_GLYPHS } from './look/glyphs';
export { InnerText, Text } from './look/text';
export { useTones } from './look/tones';
export { Block, CardButton, CardHead, CardText, Panel, Pills, RecordCard } from './records/cards';
export { ListPage } from './records/list_page';
export { nameOf, optionOf, RecordEditor, useRecords, useRecordsIn, type Editing } from './records/records';
export { Answers } from './sheets/answers';
export { ChoicesSheet } from './sheets/choices_sheet';
export { Editor, OverlayScreen, useAskBeforeLeaving } from './sheets/editor';
export { Sheet } from './sheets/sheet';
export { TextDialog } from './sheets/text_dialog';
export { LoadedView } from './states/loaded_view';
export { OldNotice } from './states/old_notice';
export { Empty, EmptyState, Failed, Loading } from './states/states';
export { atLeast, countOf, fmtAmount } from './values/amounts';
export { dateWriter, elapsedLabel, fmtDate, fmtDateTime, fmtDay, fmtTime, rateColor } from './values/format';
export { AMOUNT, amountText, numberText, readChanged, readNumber, type NumberLimits } from './values/number_text';
export { Badge, Button, Card } from './widgets';
