import { Navigate, type RouteObject, useLocation } from 'react-router';

/** An address that stands for a report shown as its chart. */
export const chartView = (path: string, report: string): RouteObject => ({
  path,
  element: <ReportViewAlias report={report} />,
});

/** The old addresses used `view` for what is now `chartView`. */
function graphAliasTarget(report: string, search: string): string {
  const query = new URLSearchParams(search);
  if (query.get('view') === 'table') query.set('chartView', 'table');
  query.set('view', 'chart');
  return `${report}?${query}`;
}

function ReportViewAlias({ report }: { report: string }) {
  const { search } = useLocation();
  return <Navigate to={graphAliasTarget(report, search)} replace />;
}
