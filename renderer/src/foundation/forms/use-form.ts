import { useNewDay } from '@renderer/foundation/dates/today';
import { WrongEntriesContext } from '@renderer/foundation/state/wrong-entries';
import { useContext, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { DialogCloseGuard, useOpenWhileSaving } from './dialogs';
import { createFormStore, type FormOptions, isDirty } from './form-store';
import { useUnsavedChanges } from './unsaved-changes';

/** The names of the values that are texts. */
type TextName<Values> = { [Name in keyof Values]: string extends Values[Name] ? Name : never }[keyof Values];

/**
 * The values, errors, loading and saving of a form, on a page or in a dialog. Nothing is saved before the record now
 * shown has arrived, nothing twice, and nothing while a field shows what is no day. Each id has a state of its own, so
 * a late answer for another id changes nothing. What was typed in a dialog is never lost without a question.
 */
export function useForm<Values extends object, Stored = never>(options: FormOptions<Values, Stored>) {
  const newest = useRef(options);
  newest.current = options;
  const id = options.stored?.id;
  const entries = useContext(WrongEntriesContext);
  const start = () => ({ id, store: createFormStore(() => newest.current, entries) });
  let [shown, setShown] = useState(start);
  if (!Object.is(shown.id, id)) {
    shown = start();
    setShown(shown);
  }
  const { actions, use } = shown.store;
  useLayoutEffect(() => void actions.reload(), [actions]);
  useNewDay(actions.beginDay);
  useEffect(() => actions.forgetFailure, [actions]);

  const state = use();
  useOpenWhileSaving(state.saving);
  const dirty = isDirty(state);
  const asks = useContext(DialogCloseGuard) !== undefined || options.asksOnPage === true;
  const confirmNavigation = useUnsavedChanges(asks && dirty && !state.saving);
  const bound = (name: TextName<Values>) => ({
    value: state.values[name],
    error: Boolean(state.errors[name]),
    helperText: state.errors[name],
  });
  const enter = (name: TextName<Values>, text: string) => actions.change({ [name]: text } as Partial<Values>);
  const firstField = useRef<HTMLInputElement>(null);
  useEffect(() => {
    if (state.round > 0) firstField.current?.focus();
  }, [state.round]);
  return {
    ...state,
    ...actions,
    /** For the field that gets the focus when the form starts over. */
    firstField,
    dirty,
    /** For a page's own ways out. */
    confirmNavigation,
    /** The properties that bind a text field to a value. */
    field: (name: TextName<Values>) => ({
      ...bound(name),
      onChange: ({ target }: { target: { value: string } }) => enter(name, target.value),
    }),
    /** The same for a field that hands over its text, such as that of a number. */
    figure: (name: TextName<Values>) => ({ ...bound(name), onChange: (text: string) => enter(name, text) }),
  };
}

export type Form<Values extends object, Stored = never> = ReturnType<typeof useForm<Values, Stored>>;
