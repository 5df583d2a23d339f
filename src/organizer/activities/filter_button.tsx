import { useState } from 'react';

import { useLoad } from '@/core/state/load';
import { IconButton, UI_GLYPHS } from '@/kit';

import type { OrganizerAccess } from '../api/access';
import { listClients } from '../api/activities';
import { countActiveFilters, type OrganizerFilters } from '../api/filters';
import { FilterSheet } from './filter_sheet';

interface FilterButtonProps {
  filters: OrganizerFilters;
  access: OrganizerAccess;
  onChange: (filters: OrganizerFilters) => void;
}

/** Opens the filters of the list, and says how many are on. */
export function FilterButton({ filters, access, onChange }: FilterButtonProps) {
  const [isOpen, setOpen] = useState(false);
  // There can be hundreds: they are read when they are first asked for, and kept while the list is open.
  const [needsCustomers, setNeedsCustomers] = useState(false);
  const customers = useLoad(needsCustomers ? 'customers' : null, () => listClients({ full: true }));
  const askCustomers = () => {
    if (needsCustomers && !customers.reading && !customers.data?.length) customers.reload();
    setNeedsCustomers(true);
  };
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
          customers={customers}
          onAskCustomers={askCustomers}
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
