/*
 * Holds the list of tabs in a store of its own and draws one panel per tab, all of them mounted,
 * with only the active one displayed. A form reaches its tab through controls given by context: it
 * reports unsaved work, sets its label, starts anew, shows a preview or closes itself. Those calls
 * and the presses on the strip change the store, which redraws the panels. Closing a tab with
 * unsaved work, or leaving with several such tabs, first passes through one shared question.
 */
import Box from '@mui/material/Box';
import {
  FormCarryContext,
  FormTabAddedContext,
  FormTabContext,
  type FormTabControls,
  FormTabStripContext,
} from '@renderer/foundation/forms/form-exit';
import { setLeaveGuard } from '@renderer/foundation/page/leave-guards';
import { listLeftHref, WAY_BACK } from '@renderer/foundation/page/list-memory';
import { PageHeader } from '@renderer/foundation/page/page-header';
import { FILL_COLUMN_SX } from '@renderer/foundation/page/screens';
import { useToastsOf } from '@renderer/foundation/page/toasts';
import { createStore } from '@renderer/foundation/state/store';
import { WrongEntries, WrongEntriesContext } from '@renderer/foundation/state/wrong-entries';
import { heights } from '@renderer/theme/tokens';
import { Fragment, type ReactNode, use, useEffect, useId, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { TabPreviewContext } from './tab-preview';
import { type Question, TabQuestion } from './tab-question';
import { TabStrip } from './tab-strip';
import { type FormTab, type FormTabs, firstTab, MAX_FORM_TABS, stepTab, withNewTab, withoutTab } from './tabs';
import { useTabFocus } from './use-tab-focus';

/** Higher than a single form's guard, so that one question covers all tabs. */
const GUARD_PRIORITY = 10;

export interface FormKind {
  title: string;
  listRoute: string;
  /** The list's name, as a key of the "nav" texts. */
  listLabel: string;
}

interface TxnFormTabsProps extends FormKind {
  /** The form; each tab draws one of its own. */
  children: ReactNode;
}

/** Keeps several forms of one kind open side by side. */
export function TxnFormTabs({ title, listRoute, listLabel, children }: TxnFormTabsProps) {
  const { t } = useTranslation('nav');
  const navigate = useNavigate();
  // Prefix for the panel and tab ids, so that two sets of tabs on one page would not clash.
  const id = useId();
  // Outside the view, so that a form which has just saved sees how many tabs there are now.
  const [store] = useState(() => createStore<FormTabs>(firstTab()));
  const tabs = store.use();
  const [question, setQuestion] = useState<Question>();

  useToastsOf(tabs.active);

  // What a single tab holds, its own form asks about.
  const unsavedTabs = tabs.list.filter(({ unsaved }) => unsaved > 0).length;
  // Unsaved counts of 2, 0 and 1 make two unsaved tabs and set the guard; 2, 0 and 0 make one and
  // leave the asking to that form.
  const hasSeveral = unsavedTabs > 1;
  useEffect(() => {
    // What setLeaveGuard returns becomes the effect's cleanup. The effect depends on the yes or no
    // alone, so going from two unsaved tabs to three does not set the guard again.
    if (hasSeveral) return setLeaveGuard((goOn) => setQuestion({ kind: 'leave', goOn }), GUARD_PRIORITY);
  }, [hasSeveral]);

  // These functions read the store when they are called, not the tabs of a render, so they stay
  // current although they are made anew only when a dependency changes.
  const { host, controlsOf } = useMemo(() => {
    // A form may still be saving while its tab is closed, and end after it.
    const tabOf = (uid: number) => store.get().list.find((tab) => tab.uid === uid);
    // The last tab is never taken out, since withoutTab would find no other to make active;
    // closing it goes back to the list instead.
    const remove = (uid: number) => {
      if (store.get().list.length === 1) navigate(listLeftHref(listRoute), WAY_BACK);
      else store.set(withoutTab(store.get(), uid));
    };
    // Does nothing for a tab that is already gone, which makes a late call from a form that has
    // finished saving harmless.
    const close = (uid: number, ask: boolean) => {
      const tab = tabOf(uid);
      if (!tab) return;
      if (!ask || tab.unsaved === 0) return remove(uid);
      // The tab comes to the front first, so the user sees the form he is asked about.
      store.set({ ...store.get(), active: uid });
      // On confirmation the tab is looked up again and closed without asking, whatever its unsaved
      // count is by then.
      setQuestion({ kind: 'tab', goOn: () => close(uid, false) });
    };
    // Merges the returned fields into one tab and keeps the active one. The fields are computed
    // from the tab as it is in the store now, so two changes in a row both count; an unknown uid
    // alters no tab.
    const change = (uid: number, to: (tab: FormTab) => Partial<FormTab>) => {
      const { list, active } = store.get();
      store.set({ list: list.map((tab) => (tab.uid === uid ? { ...tab, ...to(tab) } : tab)), active });
    };
    return {
      host: {
        add: () => {
          // The limit is checked against the store at the time of the press: with nine tabs a
          // tenth opens, with ten the notice appears.
          if (store.get().list.length < MAX_FORM_TABS) store.set(withNewTab(store.get()));
          else setQuestion({ kind: 'max' });
        },
        select: (uid: number) => store.set({ ...store.get(), active: uid }),
        step: (by: 1 | -1) => store.set(stepTab(store.get(), by)),
        close: (uid: number) => close(uid, true),
      },
      controlsOf: (uid: number): FormTabControls => ({
        hasOtherTabs: () => store.get().list.some((tab) => tab.uid !== uid),
        closeSelf: (ask) => close(uid, ask),
        // The new formKey is the key of the fragment around the form, so React discards the old
        // form with its state and mounts a fresh one, which receives the carry. Clearing the
        // preview brings the form back into view.
        resetSelf: (carry) => change(uid, ({ formKey }) => ({ formKey: formKey + 1, preview: undefined, carry })),
        // Each caller adds one and must call the returned function exactly once to take it off. A
        // form and its dialog that both hold work make 2, and the tab counts as saved only when
        // both have let go.
        holdWork: () => {
          const count = (step: 1 | -1) => change(uid, ({ unsaved }) => ({ unsaved: unsaved + step }));
          count(1);
          return () => count(-1);
        },
        // The preview is drawn in place of the form, which is thereby unmounted and loses its
        // state.
        showPreview: (txnId, print, copy) => change(uid, () => ({ preview: { txnId, print, copy } })),
        setLabel: (label) => {
          // An empty label counts as none, which brings back the numbered title. An unchanged
          // label leaves the store alone and so causes no redraw.
          if (tabOf(uid)?.label !== (label || undefined)) change(uid, () => ({ label: label || undefined }));
        },
      }),
    };
  }, [store, navigate, listRoute]);

  // One strip serves all tabs: it is handed to the active panel, and the others get null, which
  // also tells them that they are hidden.
  const strip = <TabStrip title={title} panelId={id} tabs={tabs} {...host} />;
  return (
    <>
      <PageHeader title={title} backTo={{ label: t(listLabel), href: listLeftHref(listRoute) }} />
      {tabs.list.map((tab) => (
        <TabPanel
          key={tab.uid}
          id={`${id}-${tab.uid}`}
          tab={tab}
          strip={tab.uid === tabs.active ? strip : null}
          controlsOf={controlsOf}
        >
          {children}
        </TabPanel>
      ))}
      <TabQuestion title={title} count={unsavedTabs} question={question} onDone={() => setQuestion(undefined)} />
    </>
  );
}

interface TabPanelProps {
  id: string;
  tab: FormTab;
  /** Only for the active tab. */
  strip: ReactNode;
  controlsOf: (uid: number) => FormTabControls;
  children: ReactNode;
}

/** The form of one tab; out of sight it keeps its state. */
function TabPanel({ id, tab, strip, controlsOf, children }: TabPanelProps) {
  const { uid, formKey, added, preview, carry = null } = tab;
  // Kept between renders, so the context value stays the same and the form is not redrawn for it.
  const controls = useMemo(() => controlsOf(uid), [controlsOf, uid]);
  // Each tab has its own set of wrong entries, so a bad text in one does not count in another. It
  // outlives a restart of the form, as it sits above the keyed fragment.
  const [wrongEntries] = useState(() => new WrongEntries());
  const Preview = use(TabPreviewContext);
  // Having the strip means being the active tab.
  const focus = useTabFocus(strip !== null, added);
  return (
    <Box
      {...focus}
      role="tabpanel"
      id={id}
      aria-labelledby={`${id}-tab`}
      sx={{ height: '100%', display: strip ? 'block' : 'none' }}
    >
      {preview ? (
        <Box sx={{ ...FILL_COLUMN_SX, height: '100%' }}>
          <Box
            sx={{ height: heights.bar, flexShrink: 0, display: 'flex', px: 1, borderBottom: 1, borderColor: 'divider' }}
          >
            {strip}
          </Box>
          <Preview
            key={preview.txnId}
            txnId={preview.txnId}
            autoPrint={preview.print}
            copy={preview.copy}
            onClose={() => controls.closeSelf(false)}
          />
        </Box>
      ) : (
        <FormTabContext value={controls}>
          <FormTabAddedContext value={added}>
            <FormCarryContext value={carry}>
              <FormTabStripContext value={strip}>
                <WrongEntriesContext value={wrongEntries}>
                  <Fragment key={formKey}>{children}</Fragment>
                </WrongEntriesContext>
              </FormTabStripContext>
            </FormCarryContext>
          </FormTabAddedContext>
        </FormTabContext>
      )}
    </Box>
  );
}
