/*
 * Catches errors thrown while React draws a part of the screen and shows a card in its place. Two
 * ways lead to that card: a boundary component that keeps the error in its own state, and a route
 * view that takes it from the router. Only the first can clear the error in place, so it hands
 * down a reset action, and the card's two buttons behave differently depending on whether they got
 * one.
 */
import ErrorOutline from '@mui/icons-material/ErrorOutlineOutlined';
import ExpandMore from '@mui/icons-material/ExpandMore';
import Home from '@mui/icons-material/Home';
import Refresh from '@mui/icons-material/Refresh';
import Accordion from '@mui/material/Accordion';
import AccordionDetails from '@mui/material/AccordionDetails';
import AccordionSummary from '@mui/material/AccordionSummary';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import Chip from '@mui/material/Chip';
import Paper from '@mui/material/Paper';
import Stack from '@mui/material/Stack';
import Typography from '@mui/material/Typography';
import { chromeTopPad, radiusSx, space } from '@renderer/theme/tokens';
import { Component, type ErrorInfo, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { useRouteError } from 'react-router';

/**
 * The flag stands apart from the error because any value can be thrown, even undefined, which
 * could not be told from "no error".
 */
interface BoundaryState {
  hasError: boolean;
  error: unknown;
}

/** Replaces its content by the crash card when drawing it fails. */
export class ErrorBoundary extends Component<{ children: ReactNode }, BoundaryState> {
  override state: BoundaryState = { hasError: false, error: undefined };

  /**
   * React calls this while drawing, so it only derives the state; the next render then takes the
   * card instead of the children.
   */
  static getDerivedStateFromError(error: unknown): BoundaryState {
    return { hasError: true, error };
  }

  /**
   * Runs once the card is in place, which makes it the place for side effects such as logging.
   */
  override componentDidCatch(error: unknown, { componentStack }: ErrorInfo) {
    console.error(error, componentStack);
  }

  override render() {
    if (!this.state.hasError) return this.props.children;
    // Clearing the state draws the children afresh. If they fail again, the error is caught again
    // and the card returns.
    const reset = () => this.setState({ hasError: false, error: undefined });
    return <ErrorFallbackView error={this.state.error} reset={reset} />;
  }
}

/** The error view of a route. */
export function RouteErrorBoundary() {
  return <ErrorFallbackView error={useRouteError()} />;
}

/**
 * Reads a field from whatever was thrown. Null, undefined, a thrown string or a field that is not
 * text all give '', so the card falls back to its fixed sentence and leaves out the technical
 * details.
 */
const textOf = (error: unknown, field: 'message' | 'stack'): string => {
  const text = (error as Partial<Error> | null | undefined)?.[field];
  return typeof text === 'string' ? text : '';
};

/** The crash card. Without a reset action, Retry reloads the page at the same address. */
export function ErrorFallbackView({ error, reset }: { error: unknown; reset?: () => void }) {
  const { t } = useTranslation();
  const stack = textOf(error, 'stack');
  const retry = reset ?? (() => window.location.reload());
  // At '#/parties' with a reset, the address changes and the boundary is cleared too, since a new
  // address alone would not clear its state. Without a reset, the new address is enough. At '' or
  // '#/' there is no other page to go to, so this does the same as Retry. The old hash must be
  // read before it is overwritten.
  const goHome = () => {
    // Sets the address directly, because the card may be outside the router.
    const moves = !['', '#/'].includes(window.location.hash);
    window.location.hash = '#/';
    if (reset || !moves) retry();
  };
  return (
    <Box
      sx={{
        display: 'flex',
        alignItems: 'center',
        justifyContent: 'center',
        minHeight: '70vh',
        mt: chromeTopPad(space.lg),
        px: 2,
      }}
    >
      <Stack
        component={Paper}
        role="alert"
        sx={{
          alignItems: 'center',
          textAlign: 'center',
          gap: 2,
          width: '100%',
          maxWidth: 650,
          p: 4,
          borderRadius: radiusSx.dialog,
        }}
      >
        <Box sx={{ display: 'flex', p: 2, borderRadius: radiusSx.pill, bgcolor: 'error.50', color: 'error.main' }}>
          <ErrorOutline fontSize="large" />
        </Box>
        <Typography variant="detailTitle" component="h1">
          {t('errors.unexpected')}
        </Typography>
        <Typography variant="body1" color="textSecondary">
          {t('errors.pageCrashHint')}
        </Typography>
        <Chip
          color="error"
          variant="outlined"
          label={textOf(error, 'message') || 'An unexpected error occurred while rendering this page.'}
          sx={{
            height: 'auto',
            maxWidth: '100%',
            typography: 'mono',
            '& .MuiChip-label': { py: 0.5, whiteSpace: 'pre-wrap', overflowWrap: 'anywhere' },
          }}
        />
        <Stack direction="row" sx={{ gap: 1 }}>
          <Button variant="contained" startIcon={<Refresh />} onClick={retry}>
            {t('actions.retry')}
          </Button>
          <Button variant="outlined" startIcon={<Home />} onClick={goHome}>
            {t('actions.back')}
          </Button>
        </Stack>
        {stack && (
          <Accordion variant="outlined" sx={{ width: '100%' }}>
            <AccordionSummary expandIcon={<ExpandMore />}>{t('errors.technicalDetails')}</AccordionSummary>
            <AccordionDetails
              sx={{ typography: 'mono', textAlign: 'left', whiteSpace: 'pre-wrap', overflowWrap: 'anywhere' }}
            >
              {stack}
            </AccordionDetails>
          </Accordion>
        )}
      </Stack>
    </Box>
  );
}
