import { initialSchema } from './initial-schema';
import type { Migration } from './step';
import { v17 } from './steps/v17';
import { v18 } from './steps/v18';
import { v19 } from './steps/v19';
import { v20 } from './steps/v20';
import { v21 } from './steps/v21';
import { v22 } from './steps/v22';
import { v23 } from './steps/v23';
import { v24 } from './steps/v24';
import { v25 } from './steps/v25';
import { v26 } from './steps/v26';
import { v27 } from './steps/v27';
import { v28 } from './steps/v28';
import { v29 } from './steps/v29';
import { v30 } from './steps/v30';
import { v31 } from './steps/v31';
import { v32 } from './steps/v32';
import { v33 } from './steps/v33';
import { v34 } from './steps/v34';
import { v35 } from './steps/v35';
import { v36 } from './steps/v36';
import { v37 } from './steps/v37';
import { v38 } from './steps/v38';
import { v39 } from './steps/v39';
import { v40 } from './steps/v40';
import { v41 } from './steps/v41';
import { v42 } from './steps/v42';
import { v43 } from './steps/v43';
import { v44 } from './steps/v44';
import { v45 } from './steps/v45';
import { v46 } from './steps/v46';
import { v47 } from './steps/v47';
import { v48 } from './steps/v48';
import { v49 } from './steps/v49';
import { v50 } from './steps/v50';
import { v51 } from './steps/v51';
import { v52 } from './steps/v52';
import { v53 } from './steps/v53';
import { v54 } from './steps/v54';
import { v55 } from './steps/v55';
import { v56 } from './steps/v56';
import { v57 } from './steps/v57';
import { v58 } from './steps/v58';
import { v59 } from './steps/v59';
import { v60 } from './steps/v60';
import { v61 } from './steps/v61';
import { v62 } from './steps/v62';
import { v63 } from './steps/v63';
import { v64 } from './steps/v64';
import { v65 } from './steps/v65';
import { v66 } from './steps/v66';
import { v67 } from './steps/v67';
import { v68 } from './steps/v68';

/** The oldest company file that can still be brought up to date. */
export const MINIMUM_SCHEMA_VERSION = 16;
export const CURRENT_SCHEMA_VERSION = 68;

export const allMigrations: readonly Migration[] = [
  initialSchema,
  v17,
  v18,
  v19,
  v20,
  v21,
  v22,
  v23,
  v24,
  v25,
  v26,
  v27,
  v28,
  v29,
  v30,
  v31,
  v32,
  v33,
  v34,
  v35,
  v36,
  v37,
  v38,
  v39,
  v40,
  v41,
  v42,
  v43,
  v44,
  v45,
  v46,
  v47,
  v48,
  v49,
  v50,
  v51,
  v52,
  v53,
  v54,
  v55,
  v56,
  v57,
  v58,
  v59,
  v60,
  v61,
  v62,
  v63,
  v64,
  v65,
  v66,
  v67,
  v68,
];
