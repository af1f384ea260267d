import Search from '@mui/icons-material/Search';
import InputAdornment from '@mui/material/InputAdornment';
import { CODE_FIELD } from '@renderer/foundation/input/scans/hear-keys';

/** The magnifying glass at the start of a search field. */
export const SearchAdornment = () => (
  <InputAdornment {...CODE_FIELD} position="start">
    <Search fontSize="small" />
  </InputAdornment>
);
