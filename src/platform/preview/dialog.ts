interface Question<Choice extends string> {
  title: string;
  text?: string;
  /** The Escape key selects the last choice. */
  choices: readonly Choice[];
}

const css = {
  backdrop:
    'width:100%;height:100%;max-width:none;max-height:none;padding:0;border:0;display:flex;align-items:flex-end;background:#0008;font:16px system-ui,sans-serif',
  card: 'box-sizing:border-box;width:100%;max-height:100%;overflow:auto;padding:24px;border-radius:28px 28px 0 0;background:#fff;color:#111',
  title: 'margin:0 0 12px;font-size:20px',
  text: 'margin:0 0 12px;white-space:pre-wrap;overflow-wrap:anywhere',
  button:
    'display:block;width:100%;margin-top:8px;padding:14px;border:0;border-radius:14px;background:#e8eaee;color:#111;font:inherit;cursor:pointer',
};

function element<Tag extends keyof HTMLElementTagNameMap>(tag: Tag, style: string, text = '') {
  const created = document.createElement(tag);
  created.style.cssText = style;
  created.textContent = text;
  return created;
}

/** Shows a system dialog of the simulated phone above the whole app, and returns the user's choice. */
export function ask<Choice extends string>(question: Question<Choice>): Promise<Choice> {
  return new Promise((resolve) => {
    const dialog = element('dialog', css.backdrop);
    const card = element('div', css.card);
    dialog.setAttribute('aria-label', question.title);
    card.append(element('h2', css.title, question.title));
    if (question.text) card.append(element('p', css.text, question.text));
    for (const choice of question.choices) {
      const button = element('button', css.button, choice);
      button.addEventListener('click', () => {
        // Unlike `remove`, `close` gives the focus back.
        dialog.close();
        dialog.remove();
        resolve(choice);
      });
      card.append(button);
    }
    dialog.addEventListener('cancel', () =>
      card.querySelector<HTMLElement>(':last-child')?.click(),
    );
    dialog.append(card);
    document.body.append(dialog);
    dialog.showModal();
  });
}
