/*
 * Shows a title, a list of questions with their answers and an optional note in a popover below
 * the element that opened it. It keeps no state: the caller owns the anchor and clears it when
 * onClose is called.
 */
import Popover from '@mui/material/Popover';
import Stack from '@mui/material/Stack';
import Typography from '@mui/material/Typography';

interface HelpPopoverProps {
  /**
   * Serves as both switch and position: an element opens the popover at its lower right corner,
   * undefined closes it.
   */
  anchor: HTMLElement | undefined;
  onClose: () => void;
  title: string;
  /**
   * Each question is also the React key of its entry, so no two entries of a list may share one.
   */
  entries: readonly { question: string; answer: string }[];
  note?: string;
}

export function HelpPopover({ anchor, onClose, title, entries, note }: HelpPopoverProps) {
  return (
    <Popover
      open={anchor !== undefined}
      anchorEl={anchor}
      onClose={onClose}
      anchorOrigin={{ vertical: 'bottom', horizontal: 'right' }}
      transformOrigin={{ vertical: 'top', horizontal: 'right' }}
    >
      <Stack sx={{ p: 2, gap: 1.5, maxWidth: 400 }}>
        <Typography variant="sectionTitle" component="h2">
          {title}
        </Typography>
        {entries.map(({ question, answer }) => (
          <div key={question}>
            <Typography variant="body2" sx={{ fontWeight: 'fontWeightBold' }}>
              {question}
            </Typography>
            <Typography variant="body2" color="textSecondary">
              {answer}
            </Typography>
          </div>
        ))}
        {note && (
          <Typography variant="caption" color="textSecondary">
            {note}
          </Typography>
        )}
      </Stack>
    </Popover>
  );
}
