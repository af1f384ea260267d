import type { TFunction } from 'i18next';
import { useCallback } from 'react';
import { useTranslation } from 'react-i18next';

type ReportTextGroup = 'text' | 'columns' | 'filterLabels' | 'titles' | 'summary';

/** The catalogue key of an English report text. */
export function reportKey(english: string): string {
  return english
    .toLowerCase()
    .replaceAll('%', ' pct ')
    .replace(/[^a-z0-9]+/g, '_')
    .replace(/^_|_$/g, '');
}

/** A report text in the user's language; one that the catalogue lacks stays English. */
export function tr(t: TFunction<'reports'>, group: ReportTextGroup, english: string): string {
  // The namespace is named here, so that screens may hand over whichever lookup they have.
  return english === '' ? '' : t(`reports:${group}.${reportKey(english)}`, { defaultValue: english });
}

export function useReportText(): (english: string) => string {
  const { t } = useTranslation('reports');
  return useCallback((english) => tr(t, 'text', english), [t]);
}

export type Translate = (english: string) => string;
