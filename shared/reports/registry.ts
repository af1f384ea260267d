import { REGISTRY_ROWS } from './registry-rows';

type RegistryRow = (typeof REGISTRY_ROWS)[number];
export type ReportId = RegistryRow[0];
export type ReportChannel = RegistryRow[2];
export type ReportRoute<Id extends ReportId = ReportId> = `/reports/${Id}`;
type ReportCategory = RegistryRow[3];

interface ReportRegistryEntry {
  id: ReportId;
  title: string;
  description: string;
  route: string;
  /** The request that loads its data. */
  channel: ReportChannel;
  category: ReportCategory;
  /** In no menu or catalogue, though its route and its request serve. */
  hidden: boolean;
  jurisdiction: 'all';
  tag?: string;
}

export const REPORT_REGISTRY: readonly ReportRegistryEntry[] = REGISTRY_ROWS.map(
  ([id, title, channel, category, description]) => {
    const isTaxReturn = id.startsWith('gstr');
    return {
      id,
      title,
      description,
      route: `/reports/${id}`,
      channel,
      category,
      hidden: isTaxReturn,
      jurisdiction: 'all',
      ...(isTaxReturn && { tag: 'Tax Return' }),
    };
  },
);

export const registryById: ReadonlyMap<string, ReportRegistryEntry> = new Map(
  REPORT_REGISTRY.map((entry) => [entry.id, entry]),
);

export const findReportByRoute = (path: string): ReportRegistryEntry | undefined =>
  REPORT_REGISTRY.find(({ route }) => route === path);
