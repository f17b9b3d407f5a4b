/*
 * Moves animations along on numbered tracks and mixes them into one Pose. A track owns its present
 * TrackEntry, which owns the queued one through next and, during a mix, the one it replaces
 * through from. Whether play, playEmpty or advance brings a new entry, it takes over the track in
 * begin. Time passes only in advance, which also collects the happenings; apply just reads.
 */
#include "engine/skeleton/animation_player.h"

#include "engine/core/log.h"
#include "engine/core/time.h"

void AnimationPlayer::use(const AnimationSet& next, const std::string& name) {
  // Only the address is kept, so the set must outlive its use here. Entries point into the old
  // set, which is why the tracks are cleared.
  set = &next;
  setName = name;
  clearAll();
}

// Growing the list moves its slots: a returned reference is good only until another track is
// added.
std::unique_ptr<TrackEntry>& AnimationPlayer::track(int number) {
  if (number < 0) throw std::out_of_range("tracks count from 0");
  if (size_t(number) >= tracks.size()) tracks.resize(number + 1);
  return tracks[number];
}
TrackEntry* AnimationPlayer::current(int number) const {
  return number >= 0 && size_t(number) < tracks.size() ? tracks[number].get() : nullptr;
}
void AnimationPlayer::clear(int number) {
  if (current(number)) tracks[number].reset();
}
float AnimationPlayer::length(std::string_view name) const {
  const Animation* found = find(name);
  return found ? found->length : 0;
}
bool AnimationPlayer::moving() const {
  return std::any_of(tracks.begin(), tracks.end(), [](auto& entry) { return entry && (!entry->over || entry->from || entry->next); });
}

TrackEntry* AnimationPlayer::play(std::string_view name, bool loop, float timeScale, int number, bool playAfter) {
  const Animation* animation = find(name);
  if (!animation) {
    std::string text(name);
    logWarning(setName + " has no animation \"" + text + "\"" + (set ? closestName(text, set->names()) : ""));
    return nullptr;
  }
  auto entry = std::make_unique<TrackEntry>();
  entry->name = name;
  entry->animation = animation;
  entry->end = animation->length;
  entry->timeScale = std::max(timeScale, 0.0f);
  entry->mix = animation->mix;
  // A loop without length is refused, as run would take 0 off its time for ever.
  entry->loop = (loop || animation->loop) && animation->length > 0;

  TrackEntry* made = entry.get();
  auto* place = &track(number);
  // Walks to the empty slot at the queue's end. On a clear track that is the track itself, and the
  // entry begins at once.
  if (playAfter)
    while (*place) place = &(*place)->next;
  if (place == &tracks[number])
    begin(*place, std::move(entry));
  else
    *place = std::move(entry);
  return made;
}
void AnimationPlayer::playEmpty(int number, float mix) {
  if (!current(number)) return;
  auto entry = std::make_unique<TrackEntry>();
  entry->mix = mix;
  begin(tracks[number], std::move(entry));
}

void AnimationPlayer::begin(std::unique_ptr<TrackEntry>& track, std::unique_ptr<TrackEntry> entry) {
  // The queue goes with the entry it waited for. That entry's own from stays, so a mix that is
  // interrupted fades on without a leap.
  if (track) track->next.reset();
  entry->from = std::move(track);
  track = std::move(entry);
}

// Returns how many seconds were left when it had to make room for the next one; below 0 when it goes on.
float AnimationPlayer::run(TrackEntry& entry, float seconds, Happenings* happenings) {
  if (entry.from) {
    entry.mixed += seconds;
    // What is being replaced moves on, but its events are no longer told.
    if (entry.mixed < entry.mix)
      run(*entry.from, seconds, nullptr);
    else
      entry.from.reset();
  }
  // The empty animation is over with its mix: at 0.25 of 0.2 seconds, 0.05 are left for the next.
  if (!entry.animation) return entry.from ? -1 : std::max(entry.mixed - entry.mix, 0.0f);
  // An ended entry stays and holds its last pose; one queued later gets the whole time.
  if (entry.over) return entry.next ? seconds : -1;

  auto tell = [&](const std::string& name, bool end) {
    if (happenings) happenings->push_back({&name, end, entry.end - entry.time});
  };
  const auto& events = entry.animation->events;
  entry.time += seconds * entry.timeScale;
  // With length 1 and an event at 0.5, going from 0.9 to 3.2 tells the event twice and ends at
  // 0.2.
  while (true) {  // once a round: a long frame may hold several
    for (; entry.nextEvent < events.size() && events[entry.nextEvent].time <= entry.time; ++entry.nextEvent)
      tell(events[entry.nextEvent].name, false);
    if (entry.time < entry.end) return -1;
    if (!entry.loop) tell(entry.animation->name, true);
    if (!entry.loop || entry.next) break;
    entry.time -= entry.end;
    entry.nextEvent = 0;
  }
  // Back from the animation's time to seconds: 0.3 too far at timeScale 2 leaves 0.15.
  float left = entry.timeScale > 0 ? (entry.time - entry.end) / entry.timeScale : 0;
  entry.time = entry.end;
  entry.over = true;
  return entry.next ? left : -1;
}

void AnimationPlayer::advance(float seconds, Happenings& happenings) {
  if (seconds <= 0) return;
  for (auto& track : tracks) {
    float left = seconds;
    while (track && (left = run(*track, left, &happenings)) >= 0) {
      // Taken out first, as begin would drop it with the old entry.
      auto next = std::move(track->next);
      if (next)
        begin(track, std::move(next));
      else
        track.reset();
    }
  }
}

// --- the pose ----------------------------------------------------------------------------------------------------------------------------
static void blend(Pose& pose, const Pose& to, float t) {
  for (size_t i = 0; i < pose.size(); ++i) {
    Shift& a = pose[i];
    const Shift& b = to[i];
    a.at += (b.at - a.at) * t;
    a.scale += (b.scale - a.scale) * t;
    // From 350 to 10 it goes 20 forward, not 340 back.
    a.angle += std::remainder(b.angle - a.angle, 360.0f) * t;  // the shorter way round
    a.color = mix(a.color, b.color, t);
    a.shown = b.shown;
  }
}

void AnimationPlayer::applyEntry(const TrackEntry& entry, Pose& pose) {
  if (!entry.from || entry.mixed >= entry.mix) {
    if (entry.animation) entry.animation->apply(entry.time, pose);
    return;
  }
  // Both sides start from what the tracks below left, so parts that only the old animation moved
  // fade back to that.
  Pose own = pose;
  if (entry.animation) entry.animation->apply(entry.time, own);
  applyEntry(*entry.from, pose);
  blend(pose, own, entry.mixed / entry.mix);
}
void AnimationPlayer::apply(Pose& pose) const {
  for (auto& entry : tracks)
    if (entry) applyEntry(*entry, pose);
}

float FrameSeconds::get(float gameSeconds, bool realTime) {
  // Needs one call in every frame, also while real time isn't wanted.
  bool steady = frame + 1 == clocks().frames;  // else it slept: that time doesn't count
  float real = steady ? float(clocks().real - last) : gameSeconds;
  last = clocks().real;
  frame = clocks().frames;
  return realTime ? real : gameSeconds;
}
