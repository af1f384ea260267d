import { useReportNavigate } from '../catalog/use-report-navigate';

export function useAddExpense() {
  const navigate = useReportNavigate();
  return { label: 'Add Expense', onClick: () => navigate('/expenses/new') };
}
