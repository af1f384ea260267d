import DeleteOutlined from '@mui/icons-material/DeleteOutlined';
import { useTranslation } from 'react-i18next';

const ICON = <DeleteOutlined fontSize="small" />;

interface RemoveLineButtonProps {
  /** Tab leads from the figures of this line to the next one; the button is reached from there, backwards. */
  inUse: boolean;
  tip?: string;
  onClick: () => void;
}

export function RemoveLineButton({ inUse, tip, onClick }: RemoveLineButtonProps) {
  const label = useTranslation('sales').t('lines.remove');
  return (
    <button
      type="button"
      className="icon-button"
      tabIndex={inUse ? -1 : undefined}
      aria-label={label}
      title={tip ?? label}
      onClick={onClick}
    >
      {ICON}
    </button>
  );
}
