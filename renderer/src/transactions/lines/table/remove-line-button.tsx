import DeleteOutlined from '@mui/icons-material/DeleteOutlined';
import { useTranslation } from 'react-i18next';

const ICON = <DeleteOutlined fontSize="small" />;

export function RemoveLineButton({ tip, onClick }: { tip?: string; onClick: () => void }) {
  const label = useTranslation('sales').t('lines.remove');
  return (
    <button type="button" className="icon-button" aria-label={label} title={tip ?? label} onClick={onClick}>
      {ICON}
    </button>
  );
}
