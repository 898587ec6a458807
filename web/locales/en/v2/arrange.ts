// Moving the things of the harbour.
export default {
  boat: 'The boat',
  hide: 'Put away',
  house: 'House {n}',
  left: 'Move {name} to the left',
  mirror: 'Turn round',
  note: 'Drag a house or the boat along the shore, or use the buttons. Nothing you built is lost.',
  open: 'Arrange the harbour',
  reset: 'Put everything back',
  right: 'Move {name} to the right',
  show: 'Bring back',
  title: 'Arrange your harbour',
} as const;
