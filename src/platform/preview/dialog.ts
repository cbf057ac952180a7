interface Question<Choice extends string> {
  title: string;
  text?: string;
  /** Escape chooses the last one. */
  choices: readonly Choice[];
}

const css = {
  back: 'width:100%;height:100%;max-width:none;max-height:none;padding:0;border:0;display:flex;align-items:flex-end;background:#0008;font:16px system-ui,sans-serif',
  card: 'box-sizing:border-box;width:100%;max-height:100%;overflow:auto;padding:24px;border-radius:28px 28px 0 0;background:#fff;color:#111',
  title: 'margin:0 0 12px;font-size:20px',
  text: 'margin:0 0 12px;white-space:pre-wrap;overflow-wrap:anywhere',
  button:
    'display:block;width:100%;margin-top:8px;padding:14px;border:0;border-radius:14px;background:#e8eaee;color:#111;font:inherit;cursor:pointer',
};

function element<Tag extends keyof HTMLElementTagNameMap>(tag: Tag, style: string, text = '') {
  const made = document.createElement(tag);
  made.style.cssText = style;
  made.textContent = text;
  return made;
}

/** Shows a system dialog of the simulated phone above the whole app, and returns the user's choice. */
export function ask<Choice extends string>(question: Question<Choice>): Promise<Choice> {
  return new Promise((resolve) => {
    const back = element('dialog', css.back);
    const card = element('div', css.card);
    back.setAttribute('aria-label', question.title);
    card.append(element('h2', css.title, question.title));
    if (question.text) card.append(element('p', css.text, question.text));
    for (const choice of question.choices) {
      const button = element('button', css.button, choice);
      button.addEventListener('click', () => {
        // `close` gives the focus back, which `remove` alone would not.
        back.close();
        back.remove();
        resolve(choice);
      });
      card.append(button);
    }
    back.addEventListener('cancel', () => card.querySelector<HTMLElement>(':last-child')?.click());
    back.append(card);
    document.body.append(back);
    back.showModal();
  });
}
