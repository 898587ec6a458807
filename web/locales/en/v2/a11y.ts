// The skip link and the motion, contrast and text-size settings.
export default {
  contrast: 'Contrast',
  contrastMore: 'More',
  contrastNormal: 'Normal',
  deviceOnly:
    'These three belong to this device, the way light and dark do. A phone and a laptop are read at different distances.',
  group: 'Getting around',
  motion: 'Motion',
  motionFull: 'Normal',
  motionStill: 'Still',
  skip: 'Skip to the main content',
  text: 'Text size',
  textLarge: 'Large',
  textLarger: 'Larger',
  textNormal: 'Normal',
} as const;
