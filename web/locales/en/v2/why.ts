// Why a task is the one offered, in a few words after its category.
export default {
  at: 'at {time}',
  courseGap: '{count} days since {course}',
  courseMissed: 'you were not at the last {course}',
  courseToday: '{course} ran today',
  happening: 'happening now',
  next: 'next up',
  plannedToday: 'planned for today',
  top: 'top priority',
} as const;
