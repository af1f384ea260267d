import { alpha, keyframes, type Theme } from '@mui/material/styles';

/** Every entrance and movement: a fast start and a long gentle finish. */
export const EASE_OUT = 'cubic-bezier(0.22, 1, 0.36, 1)';

const fadeUp = keyframes({ from: { opacity: 0, transform: 'translateY(12px)' } });
const rowIn = keyframes({ from: { opacity: 0, transform: 'translateX(-8px)' } });
const slideInLeft = keyframes({ from: { opacity: 0, transform: 'translateX(-10px)' } });
const fadeIn = keyframes({ from: { opacity: 0 } });
const valueIn = keyframes({
  from: { opacity: 0, transform: 'translateY(45%)', filter: 'blur(3px)' },
  '60%': { opacity: 1, filter: 'blur(0)' },
});
const shimmer = keyframes({ from: { transform: 'translateX(-100%)' }, to: { transform: 'translateX(100%)' } });

type Keyframes = ReturnType<typeof keyframes>;

/** Staggers entrances, up to a longest delay; each element is hidden until its turn. */
const staggered = (motion: Keyframes, duration: number, step: number, lastIndex: number) => (index: number) => ({
  animation: `${motion} ${duration}ms ${EASE_OUT} ${Math.min(index, lastIndex) * step}ms backwards`,
});

export const cardEnter = staggered(fadeUp, 520, 55, 12);
export const rowEnter = staggered(rowIn, 360, 40, 10);
export const navEnter = staggered(slideInLeft, 320, 28, 16);
/** For a figure that is drawn as a new element whenever its value changes. */
export const valueChange = { animation: `${valueIn} 460ms ${EASE_OUT} backwards` };
export const fadeInSx = { animation: `${fadeIn} 280ms ease-out backwards` };

/** A reload that ends sooner shows nothing of itself. */
const PATIENCE = '180ms';

/** A card that dims, with a band of light passing over it, while it reloads. */
export const refreshing = (reloading: boolean) => (theme: Theme) => ({
  position: 'relative',
  overflow: 'hidden',
  opacity: reloading ? 0.62 : 1,
  transition: [
    `opacity 240ms ease ${reloading ? PATIENCE : '0ms'}`,
    `transform 220ms ${EASE_OUT}`,
    `box-shadow 220ms ${EASE_OUT}`,
    'border-color 220ms ease',
  ].join(', '),
  '&::after': {
    content: '""',
    position: 'absolute',
    inset: 0,
    pointerEvents: 'none',
    background: `linear-gradient(100deg, transparent 20%, ${alpha(theme.palette.background.paper, 0.65)} 50%, transparent 80%)`,
    transform: 'translateX(-100%)',
    opacity: 0,
    ...(reloading && {
      opacity: 1,
      transition: `opacity 200ms ease ${PATIENCE}`,
      animation: `${shimmer} 1.3s ease-in-out ${PATIENCE} infinite`,
    }),
  },
});

/** Lifts a card under a pointer that can hover; its icon carries the class "kpi-icon". */
export const hoverLift = {
  '@media (hover: hover)': {
    '&:hover': {
      transform: 'translateY(-2px)',
      boxShadow: 2,
      borderColor: 'primary.main',
      '& .kpi-icon': { transform: 'scale(1.1) rotate(-6deg)' },
    },
  },
};

/** For animations that the style sheet cannot switch off, such as a chart's. */
export const prefersReducedMotion = (): boolean => matchMedia('(prefers-reduced-motion: reduce)').matches;
