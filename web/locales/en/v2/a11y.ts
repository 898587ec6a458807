// The skip link and the motion, contrast and text-size settings.
export default {
  contrast: 'Contrast',
  contrastMore: 'More',
  contrastNormal: 'Normal',
  contrastNote2: 'More makes small text and edges stronger.',
  deviceOnly:
    'These three belong to this device, the way light and dark do. A phone and a laptop are read at different distances.',
  group: 'Getting around',
  motion: 'Motion',
  motionFull: 'Normal',
  motionNote: 'Still stops every movement on the screen.',
  motionStill: 'Still',
  skip: 'Skip to the main content',
  text: 'Text size',
  textLarge: 'Large',
  textLarger: 'Larger',
  textNormal: 'Normal',
  textNote: 'Everything grows with it, except the height of an hour.',
} as const;
