const svg = (side: number, color: string, line: number, shapes: string): string =>
  `data:image/svg+xml;base64,${btoa(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${side} ${side}" fill="none" stroke="${color}" ` +
      `stroke-width="${line}" stroke-linecap="round" stroke-linejoin="round">${shapes}</svg>`,
  )}`;

const BOX = '<rect x="1.5" y="1.5" width="15" height="15" rx="1.5"/>';
const V8_SVG_UNCHECKED = svg(18, '#0c0c0c', 1, BOX);
const V8_SVG_CHECKED = svg(18, '#0c0c0c', 1, `${BOX}<path d="M5 9.5l3 3 5-7" stroke-width="1.8"/>`);

export const v8CopyBox = (ticked: boolean, fill: string): string =>
  `<img src="${ticked ? V8_SVG_CHECKED : V8_SVG_UNCHECKED}" alt="" data-copy-box="${ticked ? 'checked' : 'unchecked'}" ` +
  `style="width:14px;height:14px;fill:${fill}">`;

const MOBILE = '<rect x="6" y="2" width="12" height="20" rx="2"/><path d="M11 18h2"/>';
const HANDSET = '<path d="M3 3h5l2 6-3 2q2 4 6 6l2-3 6 2v5Q4 20 3 3z"/>';
const ENVELOPE = '<rect x="2" y="5" width="20" height="14" rx="1"/><path d="M2 6l10 8 10-8"/>';
const MARKER = '<path d="M12 22.5L6 13a7.5 7.5 0 1 1 12 0z"/><circle cx="12" cy="8.5" r="2.5"/>';

const contactIcons = (color: string, phone: string) => ({
  phone: svg(24, color, 2, phone),
  email: svg(24, color, 2, ENVELOPE),
  address: svg(24, color, 2, MARKER),
});

export const WHITE_CONTACT_ICONS = contactIcons('white', MOBILE);
export const BLACK_CONTACT_ICONS = contactIcons('black', HANDSET);

export const V8_ACK_SCISSORS = svg(
  24,
  '#444444',
  1.6,
  '<circle cx="5" cy="6" r="3"/><circle cx="5" cy="18" r="3"/><path d="M7.5 8L22 18M7.5 16L22 6"/>',
);
