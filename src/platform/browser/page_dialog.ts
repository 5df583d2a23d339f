/** The browser's stand-in for the phone's own dialogs; only leaves of the browser use it. */
interface PageQuestion {
  title: string;
  message?: string;
  /** Shown between the text and the buttons. Only a "cancel" button leaves while it breaks its own limits. */
  field?: HTMLElement;
  /** Without a say the dialog looks as the page does. */
  dark?: boolean;
  buttons: { text: string; style?: string }[];
}

const CARD = `box-sizing: border-box; width: min(340px, calc(100vw - 32px)); padding: 20px; border: 1px solid #8884;
  border-radius: 16px; background: Canvas; color: CanvasText; font: 16px/1.4 system-ui, sans-serif;
  box-shadow: 0 12px 40px #0006;`;
const BUTTON = `min-height: 44px; min-width: 72px; padding: 8px 16px; border: 0; border-radius: 10px; font: inherit;
  font-weight: 600; cursor: pointer;`;
const LOOKS: Record<string, string> = {
  default: 'background: #1d5df1; color: #fff;',
  destructive: 'background: #c81e1e; color: #fff;',
  cancel: 'background: #8883; color: CanvasText;',
};

/** The number of the pressed button; undefined when the user left by the Escape key. */
export function askInPage({ title, message, field, dark, buttons }: PageQuestion): Promise<number | undefined> {
  const heading = element('h2', 'margin: 0 0 8px; font-size: 18px;', title);
  heading.id = 'page-dialog-title';
  const row = element('div', 'display: flex; flex-wrap: wrap; justify-content: flex-end; gap: 8px; margin-top: 20px;');
  buttons.forEach(({ text, style }, index) => {
    const button = element('button', BUTTON + (LOOKS[style ?? 'default'] ?? ''), text);
    button.value = String(index);
    if (style === 'cancel') {
      // Not one that sends the form: it leaves whatever the field holds, and the Enter key does not press it.
      button.type = 'button';
      button.addEventListener('click', () => dialog.close(button.value));
    }
    row.append(button);
  });

  const form = element('form', 'margin: 0;');
  form.method = 'dialog';
  form.append(heading, ...(message ? [element('p', 'margin: 0; white-space: pre-wrap;', message)] : []));
  form.append(...(field ? [field] : []), row);

  const dialog = element('dialog', CARD + (dark === undefined ? '' : `color-scheme: ${dark ? 'dark' : 'light'};`));
  dialog.setAttribute('aria-labelledby', heading.id);
  dialog.append(form);
  // The screen below may close on Escape too, when the key comes up: it must come up here, before this one closes.
  dialog.addEventListener('keydown', (event) => {
    if (event.key === 'Escape') {
      event.preventDefault();
    }
  });
  dialog.addEventListener('keyup', (event) => {
    event.stopPropagation();
    if (event.key === 'Escape') {
      dialog.close();
    }
  });
  document.body.append(dialog);
  dialog.showModal();

  return new Promise((answer) => {
    dialog.addEventListener('close', () => {
      dialog.remove();
      answer(dialog.returnValue === '' ? undefined : Number(dialog.returnValue));
    });
  });
}

export function element<Name extends keyof HTMLElementTagNameMap>(name: Name, style: string, text = '') {
  const made = document.createElement(name);
  made.style.cssText = style;
  made.textContent = text;
  return made;
}
