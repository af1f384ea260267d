/*
 * A plain button with a bin icon that removes a line through `onClick`.
 */
import DeleteOutlined from '@mui/icons-material/DeleteOutlined';
import { ON_WAY_BACK } from '@renderer/foundation/page/way-back';
import { useTranslation } from 'react-i18next';

/**
 * One element shared by all these buttons, so React need not compare it again.
 */
const ICON = <DeleteOutlined fontSize="small" />;

interface RemoveLineButtonProps {
  /**
   * Replaces the tooltip only; the accessible name stays the label.
   */
  tip?: string;
  onClick: () => void;
}

export function RemoveLineButton({ tip, onClick }: RemoveLineButtonProps) {
  const label = useTranslation('sales').t('lines.remove');
  return (
    <button
      type="button"
      className="icon-button"
      {...ON_WAY_BACK}
      aria-label={label}
      title={tip ?? label}
      onClick={onClick}
    >
      {ICON}
    </button>
  );
}
