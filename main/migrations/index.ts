import { InitialSchema1752000000000 } from './initial-schema';
import type { Migration } from './step';
import { V17Migration1752000000017 } from './steps/v17';
import { V18Migration1752000000018 } from './steps/v18';
import { V19Migration1752000000019 } from './steps/v19';
import { V20Migration1752000000020 } from './steps/v20';
import { V21Migration1752000000021 } from './steps/v21';
import { V22Migration1752000000022 } from './steps/v22';
import { V23Migration1752000000023 } from './steps/v23';
import { V24Migration1752000000024 } from './steps/v24';
import { V25Migration1752000000025 } from './steps/v25';
import { V26Migration1752000000026 } from './steps/v26';
import { V27Migration1752000000027 } from './steps/v27';
import { V28Migration1752000000028 } from './steps/v28';
import { V29Migration1752000000029 } from './steps/v29';
import { V30Migration1752000000030 } from './steps/v30';
import { V31Migration1752000000031 } from './steps/v31';
import { V32Migration1752000000032 } from './steps/v32';
import { V33Migration1752000000033 } from './steps/v33';
import { V34Migration1752000000034 } from './steps/v34';
import { V35Migration1752000000035 } from './steps/v35';
import { V36Migration1752000000036 } from './steps/v36';
import { V37Migration1752000000037 } from './steps/v37';
import { V38Migration1752000000038 } from './steps/v38';
import { V39Migration1752000000039 } from './steps/v39';
import { V40Migration1752000000040 } from './steps/v40';
import { V41Migration1752000000041 } from './steps/v41';
import { V42Migration1752000000042 } from './steps/v42';
import { V43Migration1752000000043 } from './steps/v43';
import { V44Migration1752000000044 } from './steps/v44';
import { V45Migration1752000000045 } from './steps/v45';
import { V46Migration1752000000046 } from './steps/v46';
import { V47Migration1752000000047 } from './steps/v47';
import { V48Migration1752000000048 } from './steps/v48';
import { V49Migration1752000000049 } from './steps/v49';
import { V50Migration1752000000050 } from './steps/v50';
import { V51Migration1752000000051 } from './steps/v51';
import { V52Migration1752000000052 } from './steps/v52';
import { V53Migration1752000000053 } from './steps/v53';
import { V54Migration1752000000054 } from './steps/v54';
import { V55Migration1752000000055 } from './steps/v55';
import { V56Migration1752000000056 } from './steps/v56';
import { V57Migration1752000000057 } from './steps/v57';
import { V58Migration1752000000058 } from './steps/v58';
import { V59Migration1752000000059 } from './steps/v59';
import { V60Migration1752000000060 } from './steps/v60';
import { V61Migration1752000000061 } from './steps/v61';
import { V62Migration1752000000062 } from './steps/v62';
import { V63Migration1752000000063 } from './steps/v63';
import { V64Migration1752000000064 } from './steps/v64';
import { V65Migration1752000000065 } from './steps/v65';
import { V66Migration1752000000066 } from './steps/v66';
import { V67Migration1752000000067 } from './steps/v67';
import { V68Migration1752000000068 } from './steps/v68';

/** The oldest company file that can still be brought up to date. */
export const MINIMUM_SCHEMA_VERSION = 16;

export const allMigrations: readonly Migration[] = [
  InitialSchema1752000000000,
  V17Migration1752000000017,
  V18Migration1752000000018,
  V19Migration1752000000019,
  V20Migration1752000000020,
  V21Migration1752000000021,
  V22Migration1752000000022,
  V23Migration1752000000023,
  V24Migration1752000000024,
  V25Migration1752000000025,
  V26Migration1752000000026,
  V27Migration1752000000027,
  V28Migration1752000000028,
  V29Migration1752000000029,
  V30Migration1752000000030,
  V31Migration1752000000031,
  V32Migration1752000000032,
  V33Migration1752000000033,
  V34Migration1752000000034,
  V35Migration1752000000035,
  V36Migration1752000000036,
  V37Migration1752000000037,
  V38Migration1752000000038,
  V39Migration1752000000039,
  V40Migration1752000000040,
  V41Migration1752000000041,
  V42Migration1752000000042,
  V43Migration1752000000043,
  V44Migration1752000000044,
  V45Migration1752000000045,
  V46Migration1752000000046,
  V47Migration1752000000047,
  V48Migration1752000000048,
  V49Migration1752000000049,
  V50Migration1752000000050,
  V51Migration1752000000051,
  V52Migration1752000000052,
  V53Migration1752000000053,
  V54Migration1752000000054,
  V55Migration1752000000055,
  V56Migration1752000000056,
  V57Migration1752000000057,
  V58Migration1752000000058,
  V59Migration1752000000059,
  V60Migration1752000000060,
  V61Migration1752000000061,
  V62Migration1752000000062,
  V63Migration1752000000063,
  V64Migration1752000000064,
  V65Migration1752000000065,
  V66Migration1752000000066,
  V67Migration1752000000067,
  V68Migration1752000000068,
];

export const CURRENT_SCHEMA_VERSION = allMigrations.at(-1)!.version;

/** Files that are marked with 69 differ from 68 by nothing but columns that every file has today. The next step is 70. */
export const NEWEST_READABLE_VERSION = 69;
