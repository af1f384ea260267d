/*
 * Draws the key figures of a report as a row of labels and amounts that wraps where room is short.
 * Text and colour of a figure come from the summary card helpers; labels are translated here, when
 * they are drawn.
 */
import Box from '@mui/material/Box';
import Typography from '@mui/material/Typography';
import { tr } from '@renderer/foundation/grid/report-texts';
import { heights } from '@renderer/theme/tokens';
import { useTranslation } from 'react-i18next';
import { type ReportSummaryCard, summaryValueColor, summaryValueText } from './summary-cards';

/** With more cards, captions show only under the pointer. */
const MOST_CAPTIONED = 3;

interface ReportSummaryLineProps {
  /**
   * The label is also the React key, so no two cards of a line may share one, even if their short
   * labels differ.
   */
  cards: readonly ReportSummaryCard[];
  /** The figures are not known yet: the line keeps its room and shows nothing. */
  isWaiting?: boolean;
}

export function ReportSummaryLine({ cards, isWaiting }: ReportSummaryLineProps) {
  const { t } = useTranslation('reports');
  // Without cards no room is kept at all, so a caller that is waiting must already pass its cards
  // for the line to hold its height.
  if (cards.length === 0) return null;
  return (
    <Box
      data-testid="report-summary"
      sx={{ display: 'flex', flexWrap: 'wrap', columnGap: 3, minHeight: heights.compact, flexShrink: 0 }}
    >
      {!isWaiting &&
        cards.map((card) => (
          <Box
            key={card.label}
            title={card.caption}
            sx={{ display: 'flex', alignItems: 'center', gap: 0.75, height: heights.compact, whiteSpace: 'nowrap' }}
          >
            <Typography variant="body2" color="textSecondary" sx={{ fontWeight: 'fontWeightMedium' }}>
              {tr(t, 'summary', card.short ?? card.label)}
            </Typography>
            <Typography variant="amount" sx={{ color: summaryValueColor(card) }}>
              {summaryValueText(card)}
            </Typography>
            {card.caption && cards.length <= MOST_CAPTIONED && (
              <Typography variant="caption" color="textSecondary">
                ({card.caption})
              </Typography>
            )}
          </Box>
        ))}
    </Box>
  );
}
