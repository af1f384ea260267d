import { leaveAfter, refuseSave } from '@renderer/foundation/page/leave-guards';
import { withdrawToast } from '@renderer/foundation/page/toast-queue';
import { showToast } from '@renderer/foundation/page/toasts';
import { ipcErrorMessage } from '@renderer/foundation/requests/failures';
import { createStore } from '@renderer/foundation/state/store';
import { ifScanned } from '@renderer/foundation/state/taken-back';
import { withoutChange } from '@renderer/foundation/state/without-change';
import { WrongEntries } from '@renderer/foundation/state/wrong-entries';

type FieldErrors<Values> = Partial<Record<keyof Values, string>>;

/** How a form gets the record that it edits. */
interface StoredRecord<Values, Stored> {
  /** Another id starts the form anew. */
  id: string | number;
  /** Raises when there is no such record. */
  load: () => Promise<Stored>;
  toValues: (record: Stored) => Values;
  /** Shown when loading fails with an error that is not meant for the user. */
  failed: string;
}

export interface FormOptions<Values, Stored> {
  /** Plain data. The values of a new record, and what an edit form shows until its record is there. */
  initial: Values | (() => Values);
  /** Left out for a new record. */
  stored?: StoredRecord<Values, Stored>;
  /** What keeps the form from being saved: a text for each wrong field, or one text for the whole form. */
  validate?: (values: Values) => FieldErrors<Values> | string | null | undefined;
  /** On a page, too, it asks before what was typed is lost. */
  asksOnPage?: boolean;
  /** Shows a failure in place of `message`, for example as a toast; a toast goes by itself once it is over. */
  onFailure?: (text: string) => void;
  /** Takes away what `onFailure` has put on the screen: the user mends it, saves again or leaves. */
  onMended?: () => void;
}

interface FormState<Values, Stored> {
  values: Values;
  /** The values as they were loaded or last saved. */
  untouched: Values;
  errors: FieldErrors<Values>;
  /** Counts the saves that a field held up, so that the wrong field gets the focus each time. */
  refusals: number;
  /** Counts the entries begun after the first, but for those that the user has begun to type already. */
  round: number;
  /** Why the last save failed. */
  message: string | null;
  record: Stored | undefined;
  /** True at once for a new record. */
  loaded: boolean;
  loadError: string | null;
  saving: boolean;
}

type Change<Values> = Partial<Values> | ((values: Values) => Partial<Values>);

const patchOf = <Values>(change: Change<Values>, values: Values) =>
  typeof change === 'function' ? change(values) : change;

const changedFields = <Values extends object>(values: Values, before: Values) =>
  (Object.keys(values) as (keyof Values)[]).filter(
    (field) => values[field] !== before[field] && JSON.stringify(values[field]) !== JSON.stringify(before[field]),
  );

export const isDirty = <Values extends object>({ values, untouched }: FormState<Values, unknown>): boolean =>
  changedFields(values, untouched).length > 0;

/** What stands in a field of the next entry; who types on at once does so behind the text that is being saved. */
function typedNext<Value>(typed: Value, saved: Value, next: Value): Value {
  const goesOn = next === '' && typeof typed === 'string' && typeof saved === 'string' && typed.startsWith(saved);
  return goesOn ? (typed.slice(saved.length) as Value) : typed;
}

/** The state of one record's form. It lives outside the view, so that Save reads what was typed a moment ago. */
export function createFormStore<Values extends object, Stored>(
  options: () => FormOptions<Values, Stored>,
  entries = new WrongEntries(),
) {
  const { stored } = options();
  const initialValues = () => {
    const { initial } = options();
    return typeof initial === 'function' ? initial() : initial;
  };
  const first = initialValues();
  const store = createStore<FormState<Values, Stored>>({
    values: first,
    untouched: first,
    errors: {},
    refusals: 0,
    round: 0,
    message: null,
    record: undefined,
    loaded: !stored,
    loadError: null,
    saving: false,
  });
  const set = (changed: Partial<FormState<Values, Stored>>) => store.set({ ...store.get(), ...changed });
  let newestLoad = 0;
  /** Stops a second save of the same values: the core often answers before the second click of a double click. */
  let lastSaved: Values | undefined;
  /** What a running save was given; the user may have typed on since. */
  let sent: Values | undefined;

  const show = (values: Values, untouched = values) =>
    set({ values: { ...values }, untouched, errors: {}, message: null });
  /** What the user was told last of a failure. */
  let told: string | undefined;
  const fail = (text: string, show = options().onFailure ?? ((message) => set({ message }))): false => {
    told = text;
    show(text);
    return refuseSave();
  };
  const forgetFailure = () => {
    if (told === undefined) return;
    withdrawToast(told);
    told = undefined;
    options().onMended?.();
    if (store.get().message !== null) set({ message: null });
  };
  const refuse = (errors: FieldErrors<Values>): false => {
    set({ errors, refusals: store.get().refusals + 1 });
    return refuseSave();
  };

  const actions = {
    /** What the user enters; it takes the errors of these fields away. */
    change(change: Change<Values>): void {
      const { values, errors } = store.get();
      const patch = patchOf(change, values);
      if (Object.keys(patch).length > 0) forgetFailure();
      const others = Object.entries(errors).filter(([field]) => !(field in patch));
      const changed = { ...values, ...patch };
      set({ values: changed, errors: Object.fromEntries(others) as FieldErrors<Values> });
      ifScanned(() => set({ values: withoutChange(store.get().values, values, changed) }));
    },
    /** What the program fills in, such as the next number; it does not make the form dirty. */
    prefill(change: Change<Values>): void {
      const { values, untouched } = store.get();
      const patch = patchOf(change, values);
      const filled = { ...values, ...patch };
      if (lastSaved === values) lastSaved = filled;
      if (sent) sent = { ...sent, ...patch };
      set({ values: filled, untouched: { ...untouched, ...patch } });
    },
    /** Lets the days that stood for today, and that nobody has touched, follow the calendar. */
    beginDay(ended: string): void {
      const { values, untouched, record } = store.get();
      const anew = record === undefined ? initialValues() : options().stored!.toValues(record);
      const following = changedFields(anew, untouched).filter(
        (field) => untouched[field] === ended && values[field] === ended,
      );
      actions.prefill(Object.fromEntries(following.map((field) => [field, anew[field]])) as Partial<Values>);
    },
    /** Starts over, as after "Save & New". What was typed during the save belongs to the next entry. */
    reset(next: Values): void {
      const { values, round } = store.get();
      const before = sent ?? values;
      const typed = changedFields(values, before);
      const begun = typed.map((field) => [field, typedNext(values[field], before[field], next[field])]);
      // A copy, by which the save that began it is told from one that has not.
      show({ ...next, ...Object.fromEntries(begun) }, { ...next });
      if (typed.length === 0) set({ round: round + 1 });
    },
    /** Marks fields that the core did not accept. */
    refuse,
    clearMessage: () => set({ message: null }),
    forgetFailure,
    /** Tells in a toast what keeps the form from being saved; for a `send` that holds the values back. */
    hold: (text: string): false => fail(text, showToast.error),

    async reload(): Promise<void> {
      // Once the form shows another record, its options are that record's.
      const source = options().stored;
      if (!source || source.id !== stored?.id) return;
      const turn = ++newestLoad;
      set({ loaded: false, loadError: null });
      try {
        const record = await source.load();
        if (turn !== newestLoad) return;
        show(source.toValues(record));
        set({ record, loaded: true });
      } catch (error) {
        if (turn === newestLoad) set({ loadError: ipcErrorMessage(error, source.failed) });
      }
    },

    /**
     * Checks the values and hands them to `send`; answers whether they were saved. `send` answers false when it held
     * them back, for example to ask a question. What it raises is shown, with `failed` in place of a technical text.
     */
    async save(failed: string, send: (values: Values) => Promise<unknown>): Promise<boolean> {
      const { values, untouched, loaded, saving } = store.get();
      if (!loaded || saving || values === lastSaved) return false;
      forgetFailure();
      if (entries.show()) return refuseSave();
      const wrong = options().validate?.(values) || {};
      if (typeof wrong === 'string') return fail(wrong);
      if (Object.values(wrong).some(Boolean)) return refuse(wrong);
      set({ saving: true, errors: {}, message: null });
      sent = values;
      return leaveAfter(async () => {
        try {
          if ((await send(values)) === false) return false;
          lastSaved = values;
          if (store.get().untouched === untouched) set({ untouched: values });
          return true;
        } catch (error) {
          return fail(ipcErrorMessage(error, failed));
        } finally {
          sent = undefined;
          set({ saving: false });
        }
      });
    },
  };
  return { get: store.get, use: store.use, actions };
}
