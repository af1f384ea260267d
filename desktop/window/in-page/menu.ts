import type { ShowLayer } from './layer';

declare const showLayer: ShowLayer;

/** What the page needs to know of a menu entry. */
export interface ShownMenuItem {
  label?: string;
  separator?: true;
  accelerator?: string;
  enabled: boolean;
  submenu?: ShownMenuItem[];
}

/**
 * Opens a menu at a point of the page and answers the chosen entry as a list of indexes, outermost menu first. This
 * function is injected as text, so it must not use anything outside itself.
 */
export function showMenu(
  items: ShownMenuItem[],
  at: { x: number; y: number },
  dark: boolean,
): Promise<number[] | null> {
  const css = `
    dialog { position: fixed; inset: 0; width: 100vw; height: 100vh; max-width: none; max-height: none; margin: 0;
      padding: 0; border: 0; background: none; overflow: hidden; }
    dialog::backdrop { background: none; }
    ul { position: fixed; margin: 0; padding: 5px; list-style: none; min-width: 170px; max-height: calc(100vh - 8px);
      box-sizing: border-box; overflow: auto; outline: none; background: var(--paper); border: 1px solid var(--line);
      border-radius: 8px; box-shadow: 0 10px 30px rgb(0 0 0 / .22); }
    li { display: flex; gap: 24px; justify-content: space-between; padding: 6px 12px; border-radius: 5px;
      white-space: nowrap; outline: none; }
    li[role=separator] { height: 1px; padding: 0; margin: 5px 8px; background: var(--line); }
    li[aria-disabled=true] { color: var(--soft-text); }
    li:focus, li[aria-expanded=true] { background: color-mix(in srgb, var(--accent) 16%, transparent); }
    @media (forced-colors: active) {
      li:focus, li[aria-expanded=true] { outline: 2px solid Highlight; outline-offset: -2px; }
    }
    small { font-size: inherit; color: var(--soft-text); }`;

  return showLayer<number[] | null>(css, dark, (dialog, done) => {
    const menus: HTMLUListElement[] = [];
    const entries = new Map<Element, { item: ShownMenuItem; path: number[] }>();

    const closeFrom = (depth: number) => {
      for (const menu of menus.splice(depth)) menu.remove();
      menus.at(-1)?.querySelector('[aria-expanded=true]')?.setAttribute('aria-expanded', 'false');
    };

    const openMenu = (list: ShownMenuItem[], path: number[], x: number, y: number, otherX = x) => {
      const menu = document.createElement('ul');
      menu.role = 'menu';
      menu.tabIndex = -1;
      list.forEach((item, index) => {
        const line = document.createElement('li');
        if (item.separator) line.role = 'separator';
        else {
          line.role = 'menuitem';
          line.tabIndex = -1;
          line.textContent = item.label ?? '';
          line.ariaDisabled = String(!item.enabled);
          if (item.submenu) line.ariaHasPopup = 'menu';
          const side = document.createElement('small');
          side.ariaHidden = 'true';
          side.textContent = item.submenu ? '›' : (item.accelerator ?? '');
          line.append(side);
          entries.set(line, { item, path: [...path, index] });
        }
        menu.append(line);
      });
      dialog.append(menu);
      menus.push(menu);
      const { width, height } = menu.getBoundingClientRect();
      const left = x + width > innerWidth ? otherX - width : x;
      menu.style.left = `${Math.max(0, Math.min(left, innerWidth - width))}px`;
      menu.style.top = `${Math.max(0, Math.min(y, innerHeight - height))}px`;
    };

    const lines = (menu: Element | null | undefined) => [
      ...(menu?.querySelectorAll<HTMLElement>('[role=menuitem]') ?? []),
    ];

    const openSubmenu = (line: Element, focusFirst: boolean) => {
      const { item, path } = entries.get(line)!;
      closeFrom(path.length);
      if (!item.submenu || !item.enabled) return;
      line.ariaExpanded = 'true';
      const { left, right, top } = line.getBoundingClientRect();
      openMenu(item.submenu, path, right, top - 6, left);
      if (focusFirst) lines(menus.at(-1))[0]?.focus();
    };

    const choose = (line: Element) => {
      const { item, path } = entries.get(line)!;
      if (item.submenu) openSubmenu(line, true);
      else if (item.enabled) done(path);
    };

    dialog.addEventListener('pointerover', ({ target }) => {
      const line = (target as Element).closest<HTMLElement>('[role=menuitem]');
      if (!line || line.ariaExpanded === 'true') return;
      line.focus();
      openSubmenu(line, false);
    });
    openMenu(items, [], at.x, at.y);
    menus[0]!.focus();

    return {
      onClick(element) {
        const line = element?.closest('[role=menuitem]');
        if (line) choose(line);
        else if (!element?.closest('ul')) done(null);
      },
      onKey(event, element) {
        const siblings = lines(element?.closest('ul') ?? menus.at(-1));
        const at = siblings.indexOf(element as HTMLElement);
        // None in a menu that has just opened.
        const line = siblings[at];
        const step = (by: number) => siblings.at((at + by) % siblings.length)?.focus();
        const keys: Record<string, () => void> = {
          ArrowDown: () => step(1),
          ArrowUp: () => step(at < 0 ? 0 : -1),
          Home: () => siblings[0]?.focus(),
          End: () => siblings.at(-1)?.focus(),
          ArrowRight: () => line && openSubmenu(line, true),
          ArrowLeft: () => {
            if (menus.length < 2) return;
            const parent = menus.at(-2)?.querySelector<HTMLElement>('[aria-expanded=true]');
            closeFrom(menus.length - 1);
            parent?.focus();
          },
          Enter: () => line && choose(line),
          ' ': () => line && choose(line),
        };
        event.preventDefault();
        keys[event.key]?.();
      },
      onEscape: () => done(null),
    };
  });
}
