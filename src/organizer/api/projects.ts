/** What work tasks are gathered in. */
import { fields, integer, text } from '@/core/server/read';

import { orgRead, orgWrite, orgWriteOnce } from './requests';

export const PROJECT_COLOR = '#0284dc';

export type OrganizerProject = ReturnType<typeof readProject>;
const readProject = fields({
  id: integer,
  name: text,
  color: (value) => text(value) || PROJECT_COLOR,
  /** Its tasks. */
  total: integer,
});

const PLUG = 'WorkTasks';

export const listProjects = async () => (await orgRead(PLUG, 'projects_list')).rows.map(readProject);

/** A new project without an id, else a changed one. */
export async function saveProject({ id = 0, name, color }: { id?: number; name: string; color: string }) {
  const write = id ? orgWrite : orgWriteOnce;
  await write(PLUG, 'project_save', { id, name, color });
}

/** Its tasks stay. */
export const deleteProject = (id: number) => orgWrite(PLUG, 'project_del', { id });
