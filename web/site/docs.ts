// The guide's contents: folded behind their button on a narrow page, always open beside a wide one.
const contents = document.getElementById('toc');
const list = document.getElementById('tocList');
const link = document.getElementById('tocToggle');
if (contents && list && link) {
  const button = document.createElement('button');
  button.type = 'button';
  button.id = link.id;
  button.className = link.className;
  button.textContent = link.textContent;
  button.setAttribute('aria-controls', list.id);
  link.replaceWith(button);
  const turn = (open: boolean) => {
    list.classList.toggle('open', open);
    button.ariaExpanded = String(open);
  };
  contents.classList.add('scripted');
  turn(false);
  button.addEventListener('click', () => turn(!list.classList.contains('open')));
  list.addEventListener('click', ({ target }) => {
    if ((target as Element).closest('a')) turn(false);
  });
}

export {};
