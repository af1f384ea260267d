/**
 * A text that a screen holds and one of its controls changes. The screen may be slow to draw what it was told: an older
 * change that only now comes back must not undo a newer one.
 */
export class TextExchange {
  /** What the screen held last, then what it was told since, oldest first. */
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

  /** Takes the text that the screen now holds; true when it did not come from here. */
  hear(text: string): boolean {
    const [held] = this.texts;
    const echo = this.texts.indexOf(text, 1);
    this.texts = echo < 0 ? [text] : this.texts.slice(echo);
    return echo < 0 && text !== held;
  }
}
