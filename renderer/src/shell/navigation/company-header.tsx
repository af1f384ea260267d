import EditOutlined from '@mui/icons-material/EditOutlined';
import PhotoCameraOutlined from '@mui/icons-material/PhotoCameraOutlined';
import Box from '@mui/material/Box';
import ButtonBase from '@mui/material/ButtonBase';
import ListItemIcon from '@mui/material/ListItemIcon';
import Menu from '@mui/material/Menu';
import MenuItem from '@mui/material/MenuItem';
import Tooltip from '@mui/material/Tooltip';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { useCloseOnLeave } from '@renderer/foundation/page/leave-guards';
import { accepted, Refused } from '@renderer/foundation/requests/failures';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import { useAppLocked } from '@renderer/foundation/rights/lock-state';
import { readFirms } from '@renderer/foundation/settings/firms';
import { useFirmsVersion } from '@renderer/foundation/settings/firms-version';
import { useFirmImages } from '@renderer/printing/firm-images/firm-images';
import { heights, NO_DRAG_CLASS, radiusSx } from '@renderer/theme/tokens';
import type { Firm } from '@shared/ipc/operations/settings';
import { lazy, Suspense, useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';

// Read when they are first opened: the header is part of the window's first screen.
const UpdateCompanyModal = lazy(async () => ({
  default: (await import('@renderer/settings/company/update-company-modal')).UpdateCompanyModal,
}));
const UpdateLogoModal = lazy(async () => ({
  default: (await import('@renderer/settings/company/update-logo-modal')).UpdateLogoModal,
}));

const MENU_WIDTH = 200;
const TWO_LINES_SX = {
  display: '-webkit-box',
  WebkitBoxOrient: 'vertical',
  WebkitLineClamp: 2,
  overflow: 'hidden',
  overflowWrap: 'anywhere',
  textWrap: 'balance',
  lineHeight: '17px',
  textAlign: 'left',
} as const;

/** The company's first firm. When it cannot be read again the one shown stays, and with it a dialog that is open. */
function useFirstFirm() {
  const shown = useRef<Firm>(undefined);
  const read = async () => {
    try {
      const [first] = await readFirms();
      shown.current = first ?? shown.current;
    } catch (error) {
      // The header has no room for a message. A refusal, as while the program is locked, is no failure.
      if (!(error instanceof Refused)) console.error('Failed to load firm data in LeftNav:', error);
    }
    return shown.current;
  };
  // Read again whenever a firm was saved, and after the lock has refused it.
  return useLoaded(read, '', `${useFirmsVersion()}:${useAppLocked()}`);
}

/** What the open company is called in the list of companies, if it is a copy: then its firm is that of another one. */
function useNameOfCopy(): string | undefined {
  const read = async () => accepted(await borvik.db.COMPANY_LIST()).companies.find(({ current }) => current);
  const { value: company } = useLoaded(read, '', useFirmsVersion());
  return company?.isCopy ? company.name : undefined;
}

/** The name and the logo of the company's first firm, and the way to change them. */
export function CompanyHeader({ compact }: { compact: boolean }) {
  const { t } = useTranslation('common', { keyPrefix: 'shell.company' });
  const { value: firm, loading, reload } = useFirstFirm();
  const { logo } = useFirmImages(firm?.firmId);
  const name = useNameOfCopy() ?? (firm?.firmName || (loading ? '' : t('fallbackName')));

  const [anchor, setAnchor] = useState<HTMLElement | null>(null);
  const [dialog, setDialog] = useState<'details' | 'logo'>();
  useCloseOnLeave(() => setAnchor(null));
  // The application menu's entry for renaming the company.
  useEffect(() => borvik.app.onShowUpdateCompanyName(() => setDialog('details')), []);
  const show = (next?: typeof dialog) => {
    setAnchor(null);
    setDialog(next);
    if (next && !firm) void reload();
  };

  return (
    <>
      <Tooltip describeChild title={t(compact ? 'editCompact' : 'editTip', { name })}>
        <ButtonBase
          className={NO_DRAG_CLASS}
          aria-label={t('editAria', { name })}
          aria-haspopup="menu"
          onClick={({ currentTarget }) => setAnchor(currentTarget)}
          sx={{
            width: '100%',
            height: heights.shell,
            flexShrink: 0,
            justifyContent: compact ? 'center' : 'flex-start',
            gap: 1,
            px: compact ? 0 : 1.5,
            // The name has all the room, and the pencil covers its end for as long as it shows.
            '& > svg': {
              position: 'absolute',
              insetInlineEnd: 4,
              boxSizing: 'content-box',
              p: 0.5,
              fontSize: 16,
              bgcolor: 'nav.bg',
            },
            '&:not(:hover, .Mui-focusVisible) > svg': { opacity: 0 },
            '&.Mui-focusVisible': { outlineOffset: -2 },
          }}
        >
          <CompanyLogo logo={logo} name={name} />
          {!compact && (
            <>
              <Typography variant="subtitle2" component="span" sx={{ ...TWO_LINES_SX, color: 'nav.text' }}>
                {name}
              </Typography>
              <EditOutlined />
            </>
          )}
        </ButtonBase>
      </Tooltip>
      <Menu
        open={anchor !== null}
        anchorEl={anchor}
        onClose={() => setAnchor(null)}
        slotProps={{ paper: { sx: { width: MENU_WIDTH } } }}
      >
        <MenuItem onClick={() => show('details')}>
          <ListItemIcon>
            <EditOutlined fontSize="small" />
          </ListItemIcon>
          {t('update')}
        </MenuItem>
        <MenuItem onClick={() => show('logo')}>
          <ListItemIcon>
            <PhotoCameraOutlined fontSize="small" />
          </ListItemIcon>
          {t('updateLogo')}
        </MenuItem>
      </Menu>
      <Suspense>
        {firm && dialog === 'details' && <UpdateCompanyModal firmData={firm} onClose={() => show()} />}
        {firm && dialog === 'logo' && (
          <UpdateLogoModal firmId={firm.firmId} currentLogo={logo} onClose={() => show()} />
        )}
      </Suspense>
    </>
  );
}

function CompanyLogo({ logo, name }: { logo: string | null; name: string }) {
  return (
    <Box
      component="span"
      data-initial={logo ? undefined : Array.from(name)[0]?.toUpperCase()}
      sx={{
        width: heights.control,
        height: heights.control,
        flexShrink: 0,
        display: 'flex',
        alignItems: 'center',
        justifyContent: 'center',
        overflow: 'hidden',
        borderRadius: radiusSx.control,
        bgcolor: logo ? 'common.white' : 'nav.accent',
        color: 'nav.activeBg',
        fontWeight: 'fontWeightBold',
        // It stands for a picture, and is no word of the button's label.
        '&::before': { content: 'attr(data-initial)' },
      }}
    >
      {logo && <Box component="img" src={logo} alt="" sx={{ width: '100%', height: '100%', objectFit: 'contain' }} />}
    </Box>
  );
}
