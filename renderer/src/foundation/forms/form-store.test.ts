/*
 * Drives the form store directly, without a view, by calling its actions and reading its state
 * back. A `send` mock or inline function plays the core, so each test decides when a load or save
 * ends and what happens meanwhile. Much rests on object identity: the store knows values it has
 * already saved by their reference, whereas dirtiness compares contents. The last two tests call
 * `createFormStore` themselves, one for a changing `initial` and one to pass its own
 * `WrongEntries`.
 */
import { WrongEntries } from '@renderer/foundation/state/wrong-entries';
import { expect, test, vi } from 'vitest';
import { createFormStore, type FormOptions, isDirty } from './form-store';

vi.stubGlobal('requestAnimationFrame', setTimeout);

interface Values {
  name: string;
  tags: string[];
}

/**
 * `dirty` reads the state anew at each call, so it can be asked again after every action.
 */
function formOf(options: Partial<FormOptions<Values, string>> = {}) {
  const { get, actions } = createFormStore<Values, string>(() => ({ initial: { name: '', tags: [] }, ...options }));
  return { get, ...actions, dirty: () => isDirty(get()) };
}

test('nothing is saved before the record is there, and only the newest answer fills the form', async () => {
  // Holds the open loads in the order they were asked for, so that they can be answered in another
  // order.
  const asked: { resolve: (name: string) => void; reject: (error: Error) => void }[] = [];
  const load = () => new Promise<string>((resolve, reject) => asked.push({ resolve, reject }));
  const form = formOf({ stored: { id: 1, load, toValues: (name) => ({ name, tags: [] }), failed: 'Not loaded' } });
  const send = vi.fn(async () => {});

  const broken = form.reload();
  expect(await form.save('Not saved', send)).toBe(false);
  asked[0]!.reject(new Error('SQLITE_BUSY'));
  await broken;
  // A failed load leaves `loaded` false, so this save is refused as well.
  expect([form.get().loadError, await form.save('Not saved', send)]).toEqual(['Not loaded', false]);

  const loads = [form.reload(), form.reload()];
  // Index 2 is the newest load and fills the form; the answer to index 1 comes later but belongs
  // to an older turn and is dropped.
  asked[2]!.resolve('Khan');
  asked[1]!.resolve('Late');
  await Promise.all(loads);
  await form.save('Not saved', send);
  expect(send.mock.calls).toEqual([[{ name: 'Khan', tags: [] }]]);
});

test('a double Save makes one request, whether the first is still on its way or done', async () => {
  const form = formOf();
  const send = vi.fn(async () => {});
  // The first call sets `saving` before it waits for anything, so the second one already finds it
  // set.
  await Promise.all([form.save('', send), form.save('', send)]);
  await form.save('', send);
  expect(send).toHaveBeenCalledTimes(1);
  // Any change builds a new values object, which is no longer the one that was last saved.
  form.change({ name: 'Khan' });
  await form.save('', send);
  expect([send.mock.calls.length, form.dirty()]).toEqual([2, false]);
});

test('a form that was refused, held back or failed stays dirty and can be saved again', async () => {
  const initial = { name: '', tags: [] };
  const form = formOf({ initial, validate: ({ name }) => ({ name: name ? undefined : 'Needed' }) });
  await form.save('', async () => {});
  expect(form.get()).toMatchObject({ errors: { name: 'Needed' }, refusals: 1 });
  form.change({ name: 'Khan' });
  expect(form.get().errors).toEqual({});
  // A `send` that answers false leaves `lastSaved` alone, so the same values may be sent again
  // below.
  expect(await form.save('', async () => false)).toBe(false);
  await form.save('Not saved', () => Promise.reject(new Error('SQLITE_FULL')));
  expect([form.get().message, form.dirty()]).toEqual(['Not saved', true]);
  expect(await form.save('', async () => form.reset(initial))).toBe(true);
  expect([form.get().message, form.dirty()]).toEqual([null, false]);
});

test('neither what the program fills in nor a change that was undone makes the form dirty', () => {
  const form = formOf();
  form.prefill({ name: 'P-7' });
  form.change({ tags: ['new'] });
  expect(form.dirty()).toBe(true);
  // This is another empty array than the initial one; the fields count as equal because their JSON
  // is the same.
  form.change({ tags: [] });
  expect(form.dirty()).toBe(false);
});

test('what is typed during "Save & New" is there for the next entry, without the text that was saved', async () => {
  const form = formOf();
  const saveAndNew = (meanwhile: () => void) =>
    form.save('', async () => {
      meanwhile();
      form.reset({ name: '', tags: ['usual'] });
    });
  form.change({ name: 'Khan', tags: ['old'] });
  // `prefill` also patches the values being sent, so "proposed" does not count as typed: the next
  // entry gets "usual", and `round` goes up.
  await saveAndNew(() => form.prefill({ tags: ['proposed'] }));
  expect(form.get()).toMatchObject({ values: { name: '', tags: ['usual'] }, round: 1 });

  form.change({ name: 'Khan' });
  // "KhanAli" begins with the saved "Khan" and the next name is empty, so only "Ali" is carried
  // over; `round` stays at 1 because typing has begun.
  await saveAndNew(() => form.change({ name: 'KhanAli' }));
  expect(form.get()).toMatchObject({ values: { name: 'Ali', tags: ['usual'] }, round: 1 });
  expect(form.dirty()).toBe(true);

  // "Omar" does not begin with the saved "Ali", so it is kept whole.
  await saveAndNew(() => form.change({ name: 'Omar', tags: ['new'] }));
  expect(form.get()).toMatchObject({ values: { name: 'Omar', tags: ['new'] }, round: 1 });
});

test('a day that stood for today follows the calendar; a chosen one, or that of a stored record, does not', () => {
  let today = '2024-03-01';
  const dayAfter = (stored: string | undefined, change: { date?: string }) => {
    const initial = () => ({ date: stored ?? today, note: '' });
    const { get, actions } = createFormStore(() => ({ initial }));
    actions.change(change);
    // `initial` reads `today` when called, so the day must turn before `beginDay` asks for fresh
    // values to compare.
    today = '2024-03-02';
    actions.beginDay('2024-03-01');
    today = '2024-03-01';
    return get().values.date;
  };
  expect(dayAfter(undefined, {})).toBe('2024-03-02');
  expect(dayAfter(undefined, { date: '2024-02-05' })).toBe('2024-02-05');
  expect(dayAfter('2024-03-01', {})).toBe('2024-03-01');
});

test('nothing is saved while a field around the form shows what is no value, and the user is taken there', async () => {
  const entries = new WrongEntries();
  const { actions } = createFormStore(() => ({ initial: { name: 'Khan' } }), entries);
  const [focus, send] = [vi.fn(), vi.fn(async () => {})];
  // `add` hands back the function that takes the entry out again.
  const mend = entries.add(focus);
  expect([await actions.save('', send), focus.mock.calls.length, send.mock.calls.length]).toEqual([false, 1, 0]);
  mend();
  expect(await actions.save('', send)).toBe(true);
});
