import SvgIcon, { type SvgIconProps } from '@mui/material/SvgIcon';

/** A handset in a speech bubble. */
export const WhatsAppIcon = (props: SvgIconProps) => (
  <SvgIcon {...props}>
    <path d="M12 2a10 10 0 0 0-8.7 14.9L2 22l5.2-1.3A10 10 0 1 0 12 2Zm0 18a8 8 0 0 1-4.2-1.2l-.4-.2-2.7.7.7-2.6-.3-.5A8 8 0 1 1 12 20Z" />
    <path d="M15.9 13.6c-.6 0-1.1-.1-1.7-.3a.5.5 0 0 0-.5.1l-.7 1a7.6 7.6 0 0 1-3.4-3.4l1-.8a.5.5 0 0 0 .1-.5 5.3 5.3 0 0 1-.3-1.7.5.5 0 0 0-.5-.5H8.2c-.3 0-.7.1-.7.5a8.5 8.5 0 0 0 8.4 8.5c.4 0 .5-.3.5-.6v-1.8a.5.5 0 0 0-.5-.5Z" />
  </SvgIcon>
);
