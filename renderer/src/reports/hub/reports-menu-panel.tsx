import Box from '@mui/material/Box';
import Drawer from '@mui/material/Drawer';
import MenuItem from '@mui/material/MenuItem';
import MenuList from '@mui/material/MenuList';
import useMediaQuery from '@mui/material/useMediaQuery';
import { type KeyboardEvent, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useLocation } from 'react-router';
import { filterReportMenu, firstOpenable } from '../catalog/catalog';
import { MenuHeading } from '../catalog/menu-heading';
import { useReportMenu } from '../catalog/use-catalog';
import { useGoTo } from '../catalog/use-report-navigate';
import { useReportPrefs } from '../prefs/prefs-store';
import { useReportsMenu } from '../reports-menu';
import { quickGroups } from './quick-groups';
import { NoReportsMatch, ReportSearch } from './report-search';

const PANEL_WIDTH = 280;

/** The quick menu. It slides in beside the navigation, which stays usable. */
export function ReportsMenuPanel({ navWidth }: { navWidth: number }) {
  const { t } = useTranslation('reports');
  const { open, closeMenu } = useReportsMenu();
  const isStill = useMediaQuery('(prefers-reduced-motion: reduce)');
  const escaped = useRef(false);

  const returnFocus = () => {
    if (escaped.current) document.querySelector<HTMLElement>('[data-reports-menu-trigger]')?.focus();
    escaped.current = false;
  };
  return (
    <Drawer
      open={open}
      onClose={(_event, reason) => {
        escaped.current = reason === 'escapeKeyDown';
        closeMenu();
      }}
      transitionDuration={isStill ? 0 : undefined}
      // Clipped, so that the panel comes out from under the navigation.
      sx={{ insetInlineStart: navWidth, overflow: 'clip', WebkitAppRegion: 'no-drag' }}
      slotProps={{
        backdrop: { sx: { position: 'absolute' } },
        transition: { onExited: returnFocus },
        paper: {
          role: 'dialog',
          'aria-label': t('menu.title'),
          sx: { position: 'absolute', width: PANEL_WIDTH, maxWidth: '100%' },
        },
      }}
    >
      <ReportsList />
    </Drawer>
  );
}

function ReportsList() {
  const { t } = useTranslation('reports');
  const { pathname } = useLocation();
  const { closeMenu } = useReportsMenu();
  const goTo = useGoTo();
  const menu = useReportMenu();
  const prefs = useReportPrefs();
  const [search, setSearch] = useState('');
  const input = useRef<HTMLInputElement>(null);
  const list = useRef<HTMLUListElement>(null);
  const sections = filterReportMenu(menu, search);
  const groups = search.trim() ? [] : quickGroups(menu, prefs);

  const openReport = (href: string | undefined) => {
    if (!href) return;
    closeMenu();
    goTo(href);
  };
  const firstItem = () => list.current?.querySelector<HTMLElement>('[role="menuitem"]');
  const upToSearch = (event: KeyboardEvent) => {
    const isPlainUp = event.key === 'ArrowUp' && !event.ctrlKey && !event.metaKey && !event.altKey;
    if (!isPlainUp || event.target !== firstItem()) return;
    event.preventDefault();
    event.stopPropagation();
    input.current?.focus();
  };
  const item = (key: string, title: string, href: string, isCurrent = false) => (
    <MenuItem
      key={key}
      selected={isCurrent}
      aria-current={isCurrent ? 'page' : undefined}
      onClick={() => openReport(href)}
    >
      {title}
    </MenuItem>
  );

  return (
    <>
      <Box sx={{ p: 1.5, pb: 0.5 }}>
        <ReportSearch
          input={input}
          value={search}
          onChange={setSearch}
          onEnter={() => openReport(firstOpenable(sections)?.route)}
          onDown={() => firstItem()?.focus()}
        />
      </Box>
      {sections.length === 0 ? (
        <NoReportsMatch />
      ) : (
        <MenuList dense ref={list} onKeyDownCapture={upToSearch} sx={{ overflowY: 'auto' }}>
          {groups.flatMap(({ id, entries }) => [
            <MenuHeading key={id}>{t(`hub.${id}`)}</MenuHeading>,
            ...entries.map(({ key, entry, href }) => item(`${id}/${key}`, entry.title, href)),
          ])}
          {sections.flatMap(({ id, title, entries }) => [
            <MenuHeading key={id}>{title}</MenuHeading>,
            ...entries.map(({ route, title }) => item(route, title, route, route === pathname)),
          ])}
        </MenuList>
      )}
    </>
  );
}
