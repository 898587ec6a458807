// The product's own lines.
export default {
  taglinePlain2: 'Calm the noise, Make your choice.',
} as const;
