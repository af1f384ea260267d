import Box from '@mui/material/Box';
import Typography from '@mui/material/Typography';
import { ENTER_GOES_ON } from '@renderer/foundation/input/going-on';
import { PageHeader } from '@renderer/foundation/page/page-header';
import { PAGE_GUTTER_SX } from '@renderer/foundation/page/screens';
import { useUrpSession } from '@renderer/foundation/rights/session';
import {
  DEFAULT_SETTINGS_LOCATION,
  parseSettingsPath,
  type SettingsLocation,
  sameLocation,
  settingsPath,
  settingsRedirect,
  settingsRedirectStillDue,
  settingsSection,
} from '@renderer/foundation/settings/sections';
import { radiusSx } from '@renderer/theme/tokens';
import { useEffect, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useLocation, useNavigate } from 'react-router';
import { PageRightContext, usePageRight } from '../model/page-right';
import { createSettingsModel } from '../model/settings-model';
import { SettingsModelContext } from '../model/use-settings';
import { PrintLivePreview } from '../print/print-live-preview';
import { SavedIndicator } from './saved-indicator';
import { sectionContent } from './section-content';
import { SettingsSectionList } from './section-list';
import { type OpenLocation, useSettingsSearch } from './use-settings-search';

const CONTENT_MAX_WIDTH = 760;
const PREVIEW_WIDTH = 340;
const PREVIEW_BESIDE = '@media (min-width: 1280px)';

/** All settings of the company. It stays mounted while the user moves between its sections. */
export function SettingsPage() {
  const { pathname, search } = useLocation();
  const [model] = useState(createSettingsModel);
  useEffect(() => model.open(), [model]);
  const right = usePageRight();
  const target = settingsRedirect(pathname, search);
  return (
    <SettingsModelContext value={model}>
      <PageRightContext value={right}>
        {target ? (
          <SettingsRedirect to={target} />
        ) : (
          <SettingsFrame current={parseSettingsPath(pathname) ?? DEFAULT_SETTINGS_LOCATION} />
        )}
      </PageRightContext>
    </SettingsModelContext>
  );
}

function SettingsRedirect({ to }: { to: string }) {
  const navigate = useNavigate();
  useEffect(() => {
    if (settingsRedirectStillDue(to, window.location.hash)) void navigate(to, { replace: true });
  }, [to, navigate]);
  return null;
}

function SettingsFrame({ current }: { current: SettingsLocation }) {
  const { t } = useTranslation('settings');
  const navigate = useNavigate();
  const openLocation: OpenLocation = (location, replace = false) => {
    if (!sameLocation(location, current)) void navigate(settingsPath(location), { replace });
  };
  const search = useSettingsSearch(current, openLocation);
  const section = settingsSection(current.section)!;
  const isOpen = useUrpSession().canCall(section.channel);
  // biome-ignore lint/correctness/useExhaustiveDependencies: whoever may not be here, or no longer, is led away once
  useEffect(() => {
    if (!isOpen) openLocation(DEFAULT_SETTINGS_LOCATION, true);
  }, [isOpen]);
  const sub = section.subs?.find(({ id }) => id === current.sub);
  const path = settingsPath(current);
  // The same element each time, so that typing in the search does not redraw the section.
  const content = useMemo(() => sectionContent(path), [path]);

  return (
    <>
      <PageHeader title={t('page.title')} info={t('page.info')} toolbar={<SavedIndicator />} />
      <Box
        sx={{
          ...PAGE_GUTTER_SX,
          display: 'flex',
          alignItems: 'flex-start',
          gap: 3,
          '& .MuiInputBase-root:not(.MuiInputBase-readOnly)': { bgcolor: 'background.paper' },
        }}
      >
        <SettingsSectionList current={current} search={search} />
        <Box
          sx={{
            flex: 1,
            minWidth: 0,
            display: 'flex',
            flexDirection: 'column',
            gap: 3,
            [PREVIEW_BESIDE]: { flexDirection: 'row', alignItems: 'flex-start' },
          }}
        >
          <Box
            id="settings-content"
            {...ENTER_GOES_ON}
            sx={{
              flex: 1,
              minWidth: 0,
              maxWidth: CONTENT_MAX_WIDTH,
              ...(search.highlighted && {
                [search.highlighted]: { bgcolor: 'action.selected', borderRadius: radiusSx.control },
              }),
            }}
          >
            <Typography variant="h6" component="h2" sx={{ py: 0.5, mb: 1 }}>
              {t(section.labelKey)}
              {sub && <Box component="span" sx={{ fontWeight: 'fontWeightRegular' }}>{` › ${t(sub.labelKey)}`}</Box>}
            </Typography>
            {content}
          </Box>
          {current.section === 'print' && (
            <Box
              sx={{
                maxWidth: CONTENT_MAX_WIDTH,
                [PREVIEW_BESIDE]: { width: PREVIEW_WIDTH, flexShrink: 0, position: 'sticky', top: 16 },
              }}
            >
              <PrintLivePreview sub={current.sub} />
            </Box>
          )}
        </Box>
      </Box>
    </>
  );
}
