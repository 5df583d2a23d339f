export const [TO_DO, IN_PROGRESS, BLOCKED, FINISHED, CANCELLED] = [0, 1, 2, 3, 4] as const;
export const [LOW, NORMAL, HIGH, URGENT] = [0, 1, 2, 3] as const;

export const isClosed = ({ status }: { status: number }) => status === FINISHED || status === CANCELLED;

/** Who did it, and when; `by` is an employee, or nobody for what the server did by itself. */
export interface Step {
  by?: number;
  at: number;
}

export interface WorkTask {
  id: number;
  title: string;
  description: string;
  status: number;
  priority: number;
  /** 0 for none, as for the customer and the task above. */
  project: number;
  customer: number;
  parent: number;
  /** 1 when it came by mail. */
  source: number;
  tags: string;
  /** Dates as they were written, "" for none. */
  start: string;
  due: string;
  recurrence: string;
  slaHours: number;
  reminder: number;
  progress: number;
  created: number;
  completed?: number;
  takenOver?: Step;
  validated?: Step;
  assignees: { id: number; done: boolean }[];
  checklist: { id: number; label: string; done: boolean }[];
  comments: (Step & { id: number; content: string; attachment: string })[];
  history: (Step & { id: number; action: string; detail: string })[];
}

export interface Project {
  id: number;
  name: string;
  color: string;
}

export interface Mailbox {
  id: number;
  name: string;
  host: string;
  port: number;
  ssl: number;
  username: string;
  password: string;
  folder: string;
  project: number;
  assignee: number;
  priority: number;
  active: number;
  checked?: number;
  error: string;
  /** The mail server takes the password no more, until another one is given. */
  lockedOut: boolean;
}

/** An answer that waits for somebody to look it over. */
export interface Draft {
  id: number;
  task: number;
  priority: number;
  subject: string;
  to: string;
  cc: string;
  body: string;
  error: string;
}

export interface Work {
  tasks: WorkTask[];
  projects: Project[];
  mailboxes: Mailbox[];
  drafts: Draft[];
  /** How many letters have been made into tasks. */
  lettersRead: number;
}
