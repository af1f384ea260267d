import { useCallback, useLayoutEffect, useRef } from 'react';
import { type NavigateFunction, useLocation, useNavigate } from 'react-router';
import { isLeft } from './history-position';

/**
 * Leads on from a screen, or changes its address, when the core has answered or the user has paused. Who has gone on by
 * then stays where he is, also while the next screen is still being read.
 */
export function useNavigateFromHere(): NavigateFunction {
  const navigate = useNavigate();
  const { pathname } = useLocation();
  const isHere = useRef(false);
  useLayoutEffect(() => {
    isHere.current = true;
    return () => {
      isHere.current = false;
    };
  }, []);
  return useCallback(
    ((...way: Parameters<NavigateFunction>) => {
      if (isHere.current && !isLeft(pathname)) return navigate(...way);
    }) as NavigateFunction,
    [navigate, pathname],
  );
}
