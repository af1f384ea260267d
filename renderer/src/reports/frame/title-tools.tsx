import ArrowDropDown from '@mui/icons-material/ArrowDropDown';
import Divider from '@mui/material/Divider';
import Link from '@mui/material/Link';
import Menu from '@mui/material/Menu';
import MenuItem from '@mui/material/MenuItem';
import { ActionIcon } from '@renderer/foundation/page/action-icon';
import { canGoBack, getHistoryPosition } from '@renderer/foundation/page/history-position';
import { requestLeave } from '@renderer/foundation/page/leave-guards';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useLocation, useNavigate } from 'react-router';
import { type ReportMenuEntry, reportSwitcherEntries } from '../catalog/catalog';
import { MenuHeading } from '../catalog/menu-heading';
import { useReportMenu } from '../catalog/use-catalog';
import { originOf, showOrigin, useGoTo } from '../catalog/use-report-navigate';

/** Switches to another report of the same section, or to a related one. */
export function ReportTitleMenu() {
  const { t } = useTranslation('reports');
  const { pathname } = useLocation();
  const goTo = useGoTo();
  const [anchor, setAnchor] = useState<HTMLElement | null>(null);
  const { section, related } = reportSwitcherEntries(useReportMenu(), pathname);
  if (!section && related.length === 0) return null;

  const item = ({ id, title, route }: ReportMenuEntry) => (
    <MenuItem
      key={id}
      selected={route === pathname}
      onClick={() => {
        setAnchor(null);
        if (route !== pathname) goTo(route);
      }}
    >
      {title}
    </MenuItem>
  );
  return (
    <>
      <ActionIcon label={t('layout.switchReport')} icon={<ArrowDropDown />} onClick={setAnchor} />
      <Menu
        open={Boolean(anchor)}
        anchorEl={anchor}
        onClose={() => setAnchor(null)}
        slotProps={{ paper: { sx: { maxHeight: 480, minWidth: 240 } } }}
      >
        {section && <MenuHeading>{section.title}</MenuHeading>}
        {section?.entries.map(item)}
        {section && related.length > 0 && <Divider />}
        {related.length > 0 && <MenuHeading>{t('layout.relatedReports')}</MenuHeading>}
        {related.map(item)}
      </Menu>
    </>
  );
}

/** The way back to the report from which this one was opened. */
export function OriginLink() {
  const { t } = useTranslation('reports');
  const { pathname, state } = useLocation();
  const navigate = useNavigate();
  const origin = originOf(state);
  if (!showOrigin(origin, pathname)) return null;
  const goBack = () => (canGoBack(getHistoryPosition()) ? navigate(-1) : navigate(origin.href));
  return (
    <Link
      component="button"
      variant="body2"
      underline="hover"
      noWrap
      onClick={() => requestLeave(goBack)}
      sx={{ flexShrink: 10 }}
    >
      {t('layout.fromReport', { report: origin.title })}
    </Link>
  );
}
