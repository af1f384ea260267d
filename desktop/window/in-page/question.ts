import type { KeyStroke, Question, QuestionAnswer } from '../../types';
import type { ShowLayer } from './layer';

declare const showLayer: ShowLayer;

interface Answered {
  answer: QuestionAnswer;
  /** What a scanner has typed meanwhile. It was meant for the page. */
  scanned: KeyStroke[];
}

/**
 * Shows a question above the page, or filling a small window of its own. This function is injected as text, so it must
 * not use anything outside itself.
 */
export function showQuestion(question: Question, dark: boolean, alone: boolean): Promise<Answered> {
  /** Who types has not read the question yet, until he pauses for so long. */
  const TYPING_PAUSE_MS = 700;
  /** The pace of a slow scanner, and how late a single one of its keys may be. */
  const SCAN_KEY_MS = 50;
  const SCAN_GAP_MS = 150;

  const css = `
    dialog { width: 460px; max-width: calc(100vw - 32px); max-height: calc(100vh - 32px); padding: 22px 24px 20px;
      border-radius: 10px; box-shadow: 0 18px 50px rgb(0 0 0 / .3); overflow: auto; }
    dialog::backdrop { background: rgb(15 17 23 / .45); }
    h1 { font-size: 16px; font-weight: 600; margin: 0 0 14px; }
    .text { display: grid; grid-template-columns: auto 1fr; gap: 14px; }
    .icon { width: 32px; height: 32px; box-sizing: border-box; border-radius: 50%; display: grid; place-items: center;
      font-weight: 700; font-size: 18px; color: #fff; }
    img.icon { border-radius: 0; }
    p { margin: 0; white-space: pre-wrap; overflow-wrap: anywhere; user-select: text; align-self: center; }
    p.detail { grid-column: 2; color: var(--soft-text); font-size: 13px; }
    label { display: flex; align-items: center; gap: 8px; margin-top: 16px; }
    label span { min-width: 64px; }
    input, select { font: inherit; accent-color: var(--accent); }
    select { flex: 1; min-width: 0; padding: 5px; }
    input[type=number] { width: 72px; padding: 5px; }
    footer { display: flex; flex-wrap: wrap; justify-content: flex-end; gap: 10px; margin-top: 22px; }
    button { font: inherit; font-weight: 500; min-width: 84px; padding: 8px 16px; border-radius: 7px; cursor: pointer;
      color: var(--text); background: none; border: 1px solid var(--line); }
    button.default { color: var(--on-accent); background: var(--accent); border-color: var(--accent); }
    :focus-visible { outline: 2px solid var(--accent); outline-offset: 2px; }
    ${alone ? 'dialog { width: 100vw; max-width: none; max-height: none; border: 0; border-radius: 0; margin: 0; }' : ''}`;
  const marks = {
    info: ['i', '#0d6ecc'],
    question: ['?', '#0d6ecc'],
    warning: ['!', '#b45309'],
    error: ['×', '#c62828'],
  };

  const add = <Tag extends keyof HTMLElementTagNameMap>(
    parent: Element,
    tag: Tag,
    properties: Partial<HTMLElementTagNameMap[Tag]>,
  ): HTMLElementTagNameMap[Tag] => {
    const element = Object.assign(document.createElement(tag), properties);
    parent.append(element);
    return element;
  };

  return showLayer<Answered>(css, dark, (dialog, done) => {
    dialog.setAttribute('role', 'alertdialog');
    dialog.setAttribute('aria-label', question.title);
    add(dialog, 'h1', { textContent: question.title });

    const text = add(dialog, 'div', { className: 'text' });
    const [mark, color] = marks[question.kind];
    if (question.icon) add(text, 'img', { className: 'icon', src: question.icon, alt: '' });
    else add(text, 'div', { className: 'icon', textContent: mark!, ariaHidden: 'true' }).style.background = color!;
    add(text, 'p', { textContent: question.message });
    if (question.detail) add(text, 'p', { className: 'detail', textContent: question.detail });

    const field = (label: string) => {
      const line = add(dialog, 'label', {});
      add(line, 'span', { textContent: label });
      return line;
    };
    const { choice, count, checkbox } = question;
    const list = choice && add(field(choice.label), 'select', {});
    for (const option of choice?.options ?? []) add(list!, 'option', { textContent: option });
    if (list) list.selectedIndex = choice!.selected;
    const number = count && add(field(count.label), 'input', { type: 'number', min: '1', value: String(count.value) });
    let tick: HTMLInputElement | undefined;
    if (checkbox) {
      const line = add(dialog, 'label', {});
      tick = add(line, 'input', { type: 'checkbox', checked: checkbox.checked });
      line.append(checkbox.label);
    }

    const footer = add(dialog, 'footer', {});
    const buttons = question.buttons.map((label, index) => {
      return add(footer, 'button', {
        textContent: label,
        className: index === question.defaultButton ? 'default' : '',
      });
    });
    buttons[question.defaultButton]?.focus();
    if (alone) {
      document.title = question.title;
      const height = dialog.offsetHeight + outerHeight - innerHeight;
      resizeTo(outerWidth, height);
      moveTo((screen.availWidth - outerWidth) / 2, (screen.availHeight - height) / 2);
    }

    const scanned: KeyStroke[] = [];
    const answer = (button: number) =>
      done({
        answer: {
          button,
          checkboxChecked: tick?.checked ?? false,
          choice: list?.selectedIndex,
          count: number && Math.max(1, Math.round(number.valueAsNumber) || 1),
        },
        scanned,
      });

    let typedAt = Number.NEGATIVE_INFINITY;
    /** The keys that followed each other as a scanner's do. */
    let run: KeyboardEvent[] = [];

    const strokesOf = ({ key, code, keyCode, shiftKey: shift }: KeyboardEvent): KeyStroke[] => {
      const stroke = { key, code, keyCode, shift, alt: false, control: false, meta: false, repeat: false };
      return [
        { ...stroke, isUp: false },
        { ...stroke, isUp: true },
      ];
    };

    /** A question may come late, over a form in which somebody types or scans already. That answers nothing. */
    const isTypedBlindly = (event: KeyboardEvent): boolean => {
      const { key, timeStamp, ctrlKey, altKey, metaKey } = event;
      const pause = timeStamp - typedAt;
      const isLetter = key.length === 1 && key !== ' ' && !(ctrlKey || altKey || metaKey);
      if (!isLetter && pause > TYPING_PAUSE_MS) return false;
      typedAt = timeStamp;
      if (pause > SCAN_GAP_MS) run = [];
      if (key.length === 1) run.push(event);
      if (key !== 'Enter' && key !== 'Tab') return true;
      if (run.length > 2 && timeStamp - run[0]!.timeStamp <= run.length * SCAN_KEY_MS)
        scanned.push(...[...run, event].flatMap(strokesOf));
      run = [];
      return true;
    };

    return {
      onClick(element) {
        const button = buttons.indexOf(element as HTMLButtonElement);
        if (button >= 0) answer(button);
        // What is typed next replaces the figure.
        element?.closest('label')?.querySelector<HTMLInputElement>('[type=number]')?.select();
      },
      onKey(event, element) {
        const isOnButton = buttons.includes(element as HTMLButtonElement);
        if (isOnButton ? !isTypedBlindly(event) : event.key !== 'Enter') return;
        event.preventDefault();
        if (!isOnButton) answer(question.defaultButton);
      },
      onEscape: () => answer(question.cancelButton),
    };
  });
}
