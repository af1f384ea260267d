/*
 * Draws one tab per open form, each with its close button, followed by a button for a new tab and
 * two stand-by actions for stepping. It holds no tab state: it draws the list it is given and
 * reports each press to the callbacks by uid or direction. A tab without a label of its own is
 * named by its place, so the third one reads "#3" after the title and becomes "#2" once a tab
 * before it closes.
 */
import Add from '@mui/icons-material/Add';
import Close from '@mui/icons-material/Close';
import Box from '@mui/material/Box';
import ButtonBase from '@mui/material/ButtonBase';
import { StandBy } from '@renderer/foundation/forms/stand-by';
import { ActionIcon } from '@renderer/foundation/page/action-icon';
import { useEffect, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import type { FormTabs } from './tabs';
import { TAB_STRIP_CLASS } from './use-tab-focus';

interface TabStripProps {
  title: string;
  panelId: string;
  /**
   * The order of the list is the order on screen, and its active uid decides which tab is marked.
   */
  tabs: FormTabs;
  add: () => void;
  select: (uid: number) => void;
  /**
   * 1 goes to the next tab and -1 to the one before.
   */
  step: (by: 1 | -1) => void;
  /**
   * Only asks for the tab to close; the owner may put a question first, so the tab can still be
   * there afterwards.
   */
  close: (uid: number) => void;
}

/** The open forms, in the top bar of the active one. */
export function TabStrip({ title, panelId, tabs, add, select, step, close }: TabStripProps) {
  const { t } = useTranslation('forms');
  // The tab panel builds the same id for its aria-labelledby, and aria-owns below lists these ids
  // too, so the pattern has to change in all these places together.
  const tabId = (uid: number) => `${panelId}-${uid}-tab`;
  // Holds the element of the active tab only, since the other tabs get no ref.
  const activeTab = useRef<HTMLDivElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a tab that becomes active is brought into view
  useEffect(() => {
    // With "nearest", a tab that is already in full view causes no scrolling.
    activeTab.current?.scrollIntoView({ block: 'nearest', inline: 'nearest' });
  }, [tabs.active]);

  return (
    <Box
      className={TAB_STRIP_CLASS}
      sx={{
        display: 'flex',
        alignItems: 'center',
        alignSelf: 'stretch',
        minWidth: 0,
        overflowX: 'auto',
        scrollbarWidth: 'none',
      }}
    >
      {/* A tab list may not contain the close buttons, so it refers to its tabs by id. */}
      <span
        role="tablist"
        aria-label={t('shell.tabsLabel', { title })}
        aria-owns={tabs.list.map(({ uid }) => tabId(uid)).join(' ')}
      />
      {tabs.list.map(({ uid, label = `${title} #${tabs.list.findIndex((tab) => tab.uid === uid) + 1}` }) => {
        // Marks the tab in three ways at once: the ref for scrolling, the line and bold text for
        // the eye, and aria-selected for assistive technology.
        const isActive = uid === tabs.active;
        return (
          <Box
            key={uid}
            ref={isActive ? activeTab : undefined}
            sx={{
              display: 'flex',
              alignItems: 'center',
              alignSelf: 'stretch',
              flexShrink: 0,
              // An inset shadow takes no room in the layout, so the tab keeps its height when it
              // becomes active.
              boxShadow: (theme) => (isActive ? `inset 0 -2px ${theme.palette.primary.main}` : 'none'),
            }}
          >
            <ButtonBase
              role="tab"
              id={tabId(uid)}
              aria-selected={isActive}
              aria-controls={`${panelId}-${uid}`}
              onClick={() => select(uid)}
              sx={{
                alignSelf: 'stretch',
                paddingInlineStart: 1.5,
                typography: 'button',
                ...(isActive && { fontWeight: 'fontWeightBold', color: 'primary.main' }),
              }}
            >
              <span>{label}</span>
            </ButtonBase>
            <ActionIcon
              label={t('shell.closeTab', { label })}
              tooltip={t('shell.closeTabTip')}
              icon={<Close />}
              onClick={() => close(uid)}
            />
          </Box>
        );
      })}
      <ActionIcon
        label={t('shell.newTab', { title })}
        tooltip={t('shell.newTabTip')}
        icon={<Add />}
        onClick={add}
        shortcut="CTRL_T"
      />
      <StandBy label={t('shell.nextTab')} shortcut="CTRL_TAB" onClick={() => step(1)} />
      <StandBy label={t('shell.previousTab')} shortcut="CTRL_SHIFT_TAB" onClick={() => step(-1)} />
    </Box>
  );
}
