import { forClient } from '../../clients';
import { merge, type Answers, type Context } from '../../context';
import { perWorld } from '../../world/kept';
import { reads } from './reads';
import { writes } from './writes';

/** Which of its two names the plug-in's package goes by on this server. */
export const packageOf = perWorld(() => ({ name: 'iotmanager.iot' }));

/** A server that lacks the package says so in plain text, not in the form that the plug-in itself refuses with. */
const inPackage = (answer: (context: Context) => unknown) => (context: Context) =>
  context.params.package === packageOf(context.world).name ? answer(context) : `No package ${context.params.package}`;

export const answers: Answers = Object.fromEntries(
  Object.entries(forClient(merge(reads, writes))).map(([task, answer]) => [
    `plug/IoTManager/${task}`,
    inPackage(answer),
  ]),
);
