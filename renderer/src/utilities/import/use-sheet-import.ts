import { borvik } from '@renderer/bridge';
import { showToast } from '@renderer/foundation/page/toasts';
import { ipcErrorMessage, ipcFailure } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import { type FileProblemCode, PARTY_IMPORT_FILE_ERRORS } from '@shared/imports/limits';
import type {
  CreatedWithItems,
  CreatedWithParties,
  ImportEdits,
  ImportMapping,
  ImportPreview,
  ImportResult,
  ImportRow,
  PickedSheet,
} from '@shared/ipc/operations/imports';
import { useRef, useState } from 'react';
import { IMPORT_KINDS, type ImportKind, useImportTexts } from './import-kinds';

export const STEPS = ['upload', 'map', 'preview', 'summary'] as const;

type Step = (typeof STEPS)[number];
type Result = ImportResult & Partial<CreatedWithParties & CreatedWithItems>;

interface ImportState {
  step: Step;
  file?: PickedSheet;
  mapping: ImportMapping;
  edits: ImportEdits;
  preview?: ImportPreview;
  tab: 'valid' | 'errors';
  /** The cell that is being corrected. */
  editing?: { rowNumber: number; field: string };
  result?: Result;
  error: string;
}

const START: ImportState = { step: 'upload', mapping: {}, edits: {}, tab: 'valid', error: '' };

/** Where the user has to begin again after these problems. */
const STEP_AFTER: Partial<Record<FileProblemCode, Step>> = { stale: 'upload', changed: 'map' };

const firstPreviewTab = ({ invalidCount }: ImportPreview) => (invalidCount > 0 ? 'errors' : 'valid');

interface Reply {
  canceled?: boolean;
  code?: string;
  message?: string;
  importedCount?: number;
}

/** A tax that the company does not know stands in many rows: corrected in one, it is corrected in all. */
const sameFault = (rows: ImportRow[], row: ImportRow, field: string): ImportRow[] =>
  field === 'taxRate' && row.errors[field] === 'taxRate'
    ? rows.filter(({ errors, values }) => errors[field] === 'taxRate' && values[field] === row.values[field])
    : [row];

/** The state of an import page, and what its controls do. */
export function useSheetImport(kind: ImportKind) {
  const requests = IMPORT_KINDS[kind];
  const t = useImportTexts(kind);
  const { busy, run } = useAction();
  const checks = useAction();
  const lastCheck = useRef<Promise<unknown>>(undefined);
  const [state, setState] = useState(START);
  // Corrections are checked one after another, each with all that were made before it; any other step waits for them.
  const latest = useRef(START);
  const change = (patch: Partial<ImportState>) => {
    latest.current = { ...latest.current, ...patch };
    setState(latest.current);
  };

  /** An import that wrote nothing is no problem here: the summary tells of it. */
  function replyProblem(reply: Reply): Partial<ImportState> | undefined {
    if (reply.importedCount !== undefined) return undefined;
    if (reply.canceled) return {};
    const code = PARTY_IMPORT_FILE_ERRORS.find((known) => known === reply.code);
    if (code) {
      const detail = reply.message?.replace(new RegExp(`^${code}:?\\s*`), '');
      return { error: t(`fileError.${code}`, { detail }), step: STEP_AFTER[code] ?? latest.current.step };
    }
    const error = ipcFailure(reply, t('genericError'));
    return error ? { error } : undefined;
  }

  async function ask<Good>(request: () => Promise<object>, effect: (answer: Good) => void) {
    change({ error: '' });
    try {
      const reply = await request();
      const problem = replyProblem(reply);
      if (problem) change(problem);
      else effect(reply as Good);
    } catch (error) {
      change({ error: ipcErrorMessage(error, t('genericError')) });
    }
  }
  const send = <Good>(request: () => Promise<object>, effect: (answer: Good) => void) =>
    run(t('genericError'), async () => {
      await lastCheck.current;
      await ask(request, effect);
    });
  const startMapping = (file: PickedSheet) => change({ ...START, step: 'map', file, mapping: file.mapping });

  return {
    ...state,
    kind,
    t,
    busy,
    checking: checks.busy,
    change,
    pick: () => send(requests.pick, startMapping),
    chooseHeaderRow: (row: number) => send(() => requests.headerRow(state.file!.fileToken, row), startMapping),
    saveTemplate: () =>
      send(
        () => borvik.db.EXCEL_GENERATE_TEMPLATE(kind),
        () => showToast.success(t('templateSaved')),
      ),
    mapColumn(field: string, column: number) {
      const { [field]: _before, ...others } = state.mapping;
      change({ mapping: column ? { ...others, [field]: column } : others });
    },
    check: () =>
      send<ImportPreview>(
        () => requests.preview(state.file!.fileToken, state.mapping, state.edits),
        (preview) => change({ preview, step: 'preview', tab: firstPreviewTab(preview) }),
      ),
    /** A correction is kept only with the check that it passed through, so that the import is sent what is shown. */
    correct(row: ImportRow, field: string, text: string) {
      lastCheck.current = checks.runFor({}, t('genericError'), () => {
        const { file, mapping, edits, preview } = latest.current;
        const corrected = { ...edits };
        for (const { rowNumber } of sameFault(preview!.rows, row, field))
          corrected[rowNumber] = { ...edits[rowNumber], [field]: text };
        return ask<ImportPreview>(
          () => requests.preview(file!.fileToken, mapping, corrected),
          (preview) => change({ preview, edits: corrected }),
        );
      });
    },
    runImport: () =>
      send<Result>(
        () => {
          const { file, mapping, edits, preview } = latest.current;
          return requests.run(file!.fileToken, mapping, preview!.fingerprint, edits);
        },
        (result) => change({ result, step: 'summary' }),
      ),
  };
}

export interface StepProps {
  work: ReturnType<typeof useSheetImport>;
}
