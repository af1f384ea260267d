import Box from '@mui/material/Box';
import Typography from '@mui/material/Typography';
import { borvik } from '@renderer/bridge';
import { type Firm, loadFirms } from '@renderer/foundation/settings/firms';
import { useFirmsVersion } from '@renderer/foundation/settings/firms-version';
import { heights, radiusSx } from '@renderer/theme/tokens';
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';

/** The name and the logo of the company's first firm. */
export function CompanyHeader({ compact }: { compact: boolean }) {
  const { t } = useTranslation();
  const company = useCompany();
  const logo = company?.logo;
  const name = company && (company.firm?.firmName || t('shell.company.fallbackName'));
  return (
    <Box
      title={name}
      sx={{
        height: heights.shell,
        display: 'flex',
        alignItems: 'center',
        justifyContent: compact ? 'center' : 'flex-start',
        gap: 1,
        px: compact ? 0 : 1.5,
      }}
    >
      <Box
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
        }}
      >
        {logo ? (
          <Box component="img" src={logo} alt="" sx={{ width: '100%', height: '100%', objectFit: 'contain' }} />
        ) : (
          Array.from(name ?? '')[0]?.toUpperCase()
        )}
      </Box>
      {!compact && (
        <Typography variant="subtitle2" component="div" dir="auto" noWrap sx={{ color: 'nav.text' }}>
          {name}
        </Typography>
      )}
    </Box>
  );
}

interface Company {
  firm?: Firm;
  logo?: string | null;
}

/** Read again whenever a firm was saved; nothing until the first answer. */
function useCompany() {
  const version = useFirmsVersion();
  const [company, setCompany] = useState<Company>();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the version says when to read again
  useEffect(() => {
    const load = async () => {
      const [firm] = await loadFirms();
      if (!firm) return setCompany((shown) => shown ?? {});
      const images = await borvik.db.FIRM_IMAGES_GET(firm.firmId);
      setCompany({ firm, logo: 'logo' in images ? images.logo : null });
    };
    load().catch((error) => {
      console.error('Failed to load firm data in LeftNav:', error);
      setCompany((shown) => shown ?? {});
    });
  }, [version]);
  return company;
}
