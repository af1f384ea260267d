/**
 * Keeps a control's text in step with the screen that holds it. The screen hands changes back with a delay, and such a
 * late echo must not undo what was typed since.
 */
export class TextExchange {
  /** The screen's last text, followed by the changes sent to it since. */
  private texts: string[];

  constructor(held: string) {
    this.texts = [held];
  }

  /** The last text that either side told the other. */
  get last(): string {
    return this.texts.at(-1)!;
  }

  tell(text: string): void {
    this.texts.push(text);
  }

  /** Takes the screen's current text; true if it is a change from outside rather than an echo. */
  hear(text: string): boolean {
    const [held] = this.texts;
    const echo = this.texts.indexOf(text, 1);
    this.texts = echo < 0 ? [text] : this.texts.slice(echo);
    return echo < 0 && text !== held;
  }
}
