import { StyleSheet } from 'react-native';

import { useT } from '@/core/i18n';
import { useLoad } from '@/core/state/load';
import { CheckBox, Empty, LoadedView, Panel, SectionTitle } from '@/kit';

import { listModules } from '../../api/account_settings';

interface ModulesFieldProps {
  /** Ids of those that are on. Some may not be listed: they stay on. */
  value: readonly string[] | undefined;
  onChange: (ids: readonly string[]) => void;
}

export function ModulesField({ value = [], onChange }: ModulesFieldProps) {
  const t = useT();
  const modules = useLoad('modules', listModules);
  const change = (id: string, isOn: boolean) => onChange(isOn ? [...value, id] : value.filter((one) => one !== id));
  return (
    <>
      <SectionTitle title={`${t('Modules')} · ${value.length}/${modules.data?.length ?? '—'}`} />
      <Panel style={styles.modules}>
        <LoadedView of={modules} empty={<Empty />}>
          {(listed) =>
            listed.map(({ id, name }) => (
              <CheckBox
                key={id}
                title={name || `#${id}`}
                value={value.includes(String(id))}
                onChange={(isOn) => change(String(id), isOn)}
              />
            ))
          }
        </LoadedView>
      </Panel>
    </>
  );
}

const styles = StyleSheet.create({ modules: { paddingHorizontal: 14, paddingVertical: 4 } });
