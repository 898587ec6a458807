// The names of all usage events. The application notes no other, and the server takes no other.

// biome-ignore format: a list of names
export const USAGE_EVENTS = [
  'ai_output_accepted', 'ai_output_rejected', 'break_completed', 'break_recommended', 'break_skipped', 'break_started',
  'break_taken', 'breakdown_chosen', 'coins_earned', 'comeback_session', 'discovery_shown', 'estimate_resolved',
  'estimate_set', 'feature_used', 'finish_early_prompt', 'five_minute_start', 'flow_abandoned', 'flow_outcome',
  'focus_completed', 'focus_setup_skipped', 'goal_done', 'goal_extended', 'goal_hours_raised', 'goal_paused',
  'goal_removed', 'goal_resumed', 'goal_set', 'intent_ai_failure', 'intent_ai_fallback', 'intent_ai_success',
  'intent_clarification', 'intent_commit', 'intent_commit_with_note', 'intent_outcome', 'intent_parser_hit',
  'intent_user_corrected', 'join_failed', 'milestone_reached', 'milestone_removed', 'momentum_changed', 'object_moved',
  'object_unlocked', 'pause_prompt', 'plan_shape', 'planner_ai_fallback', 'rescue_mode_entered', 'revision_round',
  'routine_custom', 'session_abandoned', 'session_finished', 'session_started', 'setup_edited', 'setup_finished',
  'setup_manual', 'setup_recommended', 'setup_skipped', 'share_card_generated', 'sound_skipped', 'suggestion_edited',
  'task_added', 'task_completed', 'task_removed', 'task_resolved', 'tasks_imported', 'team_dep_checked',
  'team_goal_set', 'variant_outcome', 'week_target_met', 'wellbeing_checkin', 'wellbeing_mode', 'wellbeing_replan',
  'work_logged', 'workflow_failed',
] as const;

export type NotedEvent = (typeof USAGE_EVENTS)[number];

/** What tells the shape of the work and nothing of a person. These are noted by `trackProduct`, all others by `track`. */
export type ProductEvent = Extract<
  NotedEvent,
  | 'break_completed'
  | 'break_skipped'
  | 'break_started'
  | 'breakdown_chosen'
  | 'flow_outcome'
  | 'focus_completed'
  | 'plan_shape'
  | 'revision_round'
  | 'suggestion_edited'
  | 'task_resolved'
>;

export type UsageEvent = Exclude<NotedEvent, ProductEvent>;

export const isUsageEvent = (name: unknown): name is NotedEvent =>
  (USAGE_EVENTS as readonly unknown[]).includes(name);

/** Of a visit to the demonstration, which has no account. */
const DEMO_EVENTS = ['demo_opened', 'demo_tab_viewed', 'demo_session_started', 'demo_to_signup'] as const;

export type DemoEvent = (typeof DEMO_EVENTS)[number];

export const isDemoEvent = (name: unknown): name is DemoEvent =>
  (DEMO_EVENTS as readonly unknown[]).includes(name);
