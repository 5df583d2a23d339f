/*
 * Shows the shared kit in one screen with a row of chips that changes its page. The chosen page
 * decides the frame: list and menu bring a screen of their own, the three states fill a screen
 * that does not scroll, and the rest share a scrolling one with all its trimmings. The same chips
 * go into each of them, so there is a way on from wherever one is. Dialogs and sheets are tried in
 * `Windows`, which keeps its own state.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { Alert, useAppAlert } from '@/core/dialogs/alerts';
import type { AreaLook } from '@/core/navigation/route_table';
import { useTheme, type ThemeMode } from '@/core/theme/theme';
import {
  Button,
  Card,
  ChipRow,
  Empty,
  Failed,
  IconButton,
  Loading,
  Look,
  OldNotice,
  PickerSheet,
  SaveBar,
  Screen,
  SectionTitle,
  Segments,
  Sheet,
  StatBand,
  TONES,
  UI_GLYPHS,
} from '@/kit';

import { KitFigures } from './kit_figures';
import { Actions, Choices, Fields, Figures, Rows } from './kit_samples';
import { WidgetSamples } from './kit_widgets';
import { SampleList } from './sample_list';
import { SampleMenu } from './sample_menu';

type Page = 'blocks' | 'widgets' | 'list' | 'menu' | 'loading' | 'failed' | 'empty';

/**
 * The type lets no value in that `Page` lacks, but does not notice a page left out here: such a
 * page would have no chip.
 */
const PAGES: { value: Page; name: string }[] = [
  { value: 'blocks', name: 'Blocks' },
  { value: 'widgets', name: 'Widgets' },
  { value: 'list', name: 'List' },
  { value: 'menu', name: 'Menu' },
  { value: 'loading', name: 'Loading' },
  { value: 'failed', name: 'Failed' },
  { value: 'empty', name: 'Empty' },
];

const THEMES: { value: ThemeMode; name: string }[] = [
  { value: 'light', name: 'Light' },
  { value: 'dark', name: 'Dark' },
  { value: 'auto', name: 'Auto' },
];

/** An area has it in its kit.ts, and gives it to its screens with `inLook`. */
const SAMPLE_LOOK: AreaLook = { accent: '#0f766e', glyph: 'users1' };

/** Every shared control in every state, for developers. */
export function KitScreen() {
  // The mode comes from the theme and not from a state of this screen, so the choice of light or
  // dark is not limited to the samples.
  const { mode, setMode } = useTheme();
  // Held above all the frames, so it outlasts the change from one screen to another.
  const [page, setPage] = useState<Page>('blocks');
  // One element for all branches. The list and the menu get it as their `bar`, the others draw it
  // at their top.
  const pages = <ChipRow options={PAGES} value={page} onChange={setPage} />;
  const frame = { title: 'Screen kit', subtitle: 'Every control, in every state' };

  // These two are wrapped in the sample look, as an area does with its screens. The menu can also
  // lead on to the list.
  if (page === 'list' || page === 'menu') {
    return (
      <Look value={SAMPLE_LOOK}>
        {page === 'list' ? <SampleList bar={pages} /> : <SampleMenu bar={pages} onList={() => setPage('list')} />}
      </Look>
    );
  }
  // Both retries lead to the loading page, which waits for nothing and stays until another chip is
  // pressed. The empty page shows two things, the notice of old data and the empty sign.
  if (page === 'loading' || page === 'failed' || page === 'empty') {
    return (
      <Screen {...frame} scroll={false}>
        {pages}
        {page === 'loading' && <Loading text="Reading the fleet" />}
        {page === 'failed' && <Failed text="The server does not answer" onRetry={() => setPage('loading')} />}
        {page === 'empty' && <OldNotice onRetry={() => setPage('loading')} />}
        {page === 'empty' && <Empty title="No trips for this day" subtitle="Choose another day or another vehicle." />}
      </Screen>
    );
  }
  // Left are 'blocks' and 'widgets'. The screen's side padding is taken away so that chips and
  // band can reach the edges, and the inner view gives 16 back to what follows.
  return (
    <Screen
      {...frame}
      onRefresh={() => {}}
      actions={<IconButton glyph={UI_GLYPHS.add} label="Add" onPress={() => {}} />}
      footer={<SaveBar onPress={() => Alert.alert('Saved', 'Nothing was sent: this is a sample.')} />}
      style={{ paddingHorizontal: 0, paddingTop: 0 }}
    >
      <View>
        {pages}
        <StatBand
          items={[
            { label: 'Vehicles', value: 128 },
            { label: 'Online', value: 97, color: TONES.deepGreen },
            { label: 'Alerts', value: 4, color: TONES.darkRed },
          ]}
        />
      </View>
      <View style={{ paddingHorizontal: 16, gap: 12 }}>
        <Segments options={THEMES} value={mode} onChange={setMode} />
        {page === 'widgets' ? (
          <WidgetSamples />
        ) : (
          <>
            <Actions />
            <Windows />
            <Choices />
            <Fields />
            <Rows />
            <Figures />
            <KitFigures />
          </>
        )}
      </View>
    </Screen>
  );
}

/**
 * The place in the list becomes the value: Cameroon is 0, Senegal 9. A new name in the middle
 * would shift the values behind it.
 */
const COUNTRIES = ['Cameroon', 'Gabon', 'Chad', 'Congo', 'Nigeria', 'Niger', 'Benin', 'Togo', 'Ghana', 'Senegal'].map(
  (name, value) => ({ value, name }),
);

/**
 * One state names the open window, so sheet and picker are never asked to be open together, and
 * `close` serves both.
 */
function Windows() {
  const appAlert = useAppAlert();
  const [open, setOpen] = useState<'sheet' | 'picker'>();
  // 0 is a real choice here, Cameroon, and not a sign for none. The picker is thus tried with a
  // falsy value.
  const [country, setCountry] = useState(0);
  const close = () => setOpen(undefined);
  // Asked from the card and also from inside the sheet. It leaves `open` alone, so the question
  // has to appear above a sheet that is still there. The toast comes only after 'Delete'.
  const ask = () =>
    Alert.alert('Delete the geozone?', 'Its alerts stop at once. This cannot be undone.', [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Delete', style: 'destructive', onPress: () => appAlert.toast('Deleted', { type: 'success' }) },
    ]);
  // The timer does not belong to the component, so the waiting sign is taken away after 1.5
  // seconds even if this screen has been left by then.
  const wait = () => {
    appAlert.loading();
    setTimeout(appAlert.hideLoading, 1500);
  };
  // Choosing a country stores it and nothing more; the picker goes away through `onClose`.
  return (
    <Card title="Windows">
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 8 }}>
        <Button title="Sheet" variant="secondary" onPress={() => setOpen('sheet')} />
        <Button title="Picker" variant="secondary" onPress={() => setOpen('picker')} />
        <Button title="Question" variant="secondary" onPress={ask} />
        <Button title="Toast" variant="secondary" onPress={() => appAlert.toast('The command was sent')} />
        <Button title="Wait" variant="secondary" onPress={wait} />
      </View>
      <Sheet
        visible={open === 'sheet'}
        onClose={close}
        title="A sheet"
        subtitle="Closes by a tap outside, or back"
        footer={<Button title="Done" block onPress={close} />}
      >
        <SectionTitle title="Above it" />
        <Button title="Ask from here" variant="danger" onPress={ask} />
      </Sheet>
      <PickerSheet
        visible={open === 'picker'}
        onClose={close}
        title="Country"
        options={COUNTRIES}
        value={country}
        onSelect={setCountry}
        searchable
      />
    </Card>
  );
}
