/** For the commands of package.json that are no scripts of ours: each can be the first in a fresh copy. */
import { installPackages } from './prepare.mjs';

installPackages();
