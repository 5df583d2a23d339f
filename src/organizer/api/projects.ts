/** What work tasks are gathered in. */
import { integer, text } from '@/core/server/read';

import { orgRead, orgWrite, orgWriteOnce } from './requests';

export interface OrganizerProject {
  id: number;
  name: string;
  color: string;
  /** Its tasks. */
  total: number;
}

const PLUG = 'WorkTasks';
export const PROJECT_COLOR = '#0284dc';

export async function listProjects(): Promise<OrganizerProject[]> {
  return (await orgRead(PLUG, 'projects_list')).rows.map(({ id, name, color, total }) => ({
    id: integer(id),
    name: text(name),
    color: text(color) || PROJECT_COLOR,
    total: integer(total),
  }));
}

/** A new project without an id, else a changed one. */
export async function saveProject({ id = 0, name, color }: { id?: number; name: string; color: string }) {
  const write = id ? orgWrite : orgWriteOnce;
  await write(PLUG, 'project_save', { id, name, color });
}

/** Its tasks stay. */
export const deleteProject = (id: number) => orgWrite(PLUG, 'project_del', { id });
