/** The workflows that run, by what set them going. */
interface Running {
  isRunning(): boolean;
}
interface Fork {
  type?: string;
  payload?: { fn?: { name?: string }; args?: unknown[] };
}

const names = new Map<unknown, string>();
let running: { name: string; task: Running }[] = [];
/** The number of workflows after which ended ones are forgotten. */
const MANY = 500;

function nameOf({ payload: { fn, args = [] } = {} }: Fork) {
  const action = args.find((one) => typeof (one as { type?: unknown } | null)?.type === 'string');
  return (action as { type: string } | undefined)?.type ?? fn?.name ?? '';
}

export const monitor = {
  effectTriggered({ effectId, effect }: { effectId: number; effect?: Fork }) {
    if (effect?.type === 'FORK') names.set(effectId, nameOf(effect));
  },
  effectResolved(effectId: number, task: Running) {
    const name = names.get(effectId);
    if (name === undefined) return;
    names.delete(effectId);
    running.push({ name, task });
    if (running.length > MANY) running = running.filter((one) => one.task.isRunning());
  },
};

export function forgetWorkflows() {
  names.clear();
  running = [];
}
export const workflows = () => running.flatMap(({ name, task }) => (task.isRunning() ? name : []));
