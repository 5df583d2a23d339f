/*
 * Joins the filter button, which counts the filters in force, to the sheet that edits them.
 * Filters come in from the parent and go back to it only when the sheet applies.
 */
import { useState } from 'react';

import { IconButton, UI_GLYPHS } from '@/kit';

import type { OrganizerAccess } from '../api/access';
import { countActiveFilters, type OrganizerFilters } from '../api/filters';
import { FilterSheet } from './filter_sheet';

interface FilterButtonProps {
  filters: OrganizerFilters;
  access: OrganizerAccess;
  onChange: (filters: OrganizerFilters) => void;
}

/** Opens the filters of the list, and says how many are on. */
export function FilterButton({ filters, access, onChange }: FilterButtonProps) {
  // The sheet is mounted only while this is true, so each opening starts from the filters in force
  // and a draft that was not applied is lost.
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <IconButton
        glyph={UI_GLYPHS.filter}
        label="Filters"
        count={countActiveFilters(filters)}
        onPress={() => setOpen(true)}
      />
      {isOpen && (
        <FilterSheet
          filters={filters}
          access={access}
          onApply={(chosen) => {
            setOpen(false);
            onChange(chosen);
          }}
          onClose={() => setOpen(false)}
        />
      )}
    </>
  );
}
