/*
 * Plays sounds through SDL_mixer. A SoundSource keeps its voices, and the mixer puts one on a
 * channel once the device is open, the sound is rendered and neither a pause nor silenced() is in
 * the way. What can't start yet waits, and startWaiting() tries again when the device opens, a
 * sound is ready, a pause ends or loops return. Each sound is rendered on a thread of its own, and
 * runOnMain() brings the result to finish().
 */
#include "engine/audio/mixer.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include "engine/audio/sound_data.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/core/world.h"

constexpr int kChannels = 64, kFadeOut = 15;  // ms: a sound that is cut off clicks
constexpr float kHeadroom = 0.65f;            // for when many play at once
constexpr double kTogether = 0.03;            // seconds within which two equal sounds are heard as one, only louder

// --- sources -----------------------------------------------------------------------------------------------------------------------------
SoundSource::SoundSource() { mixer().sources.push_back(this); }
// The mixer holds plain pointers to its sources, so one has to leave the list before it is gone.
SoundSource::~SoundSource() {
  stop();
  std::erase(mixer().sources, this);
}

void SoundSource::setClip(Sound clip) {
  if (clip == clip_) return;
  stop([](const Voice& v) { return v.isClip; });
  clip_ = clip;
}
void SoundSource::setVolume(float volume) {
  volume_ = std::clamp(volume, 0.0f, 1.0f);
  for (const Voice& voice : voices) mixer().applyVolume(*this, voice);
}

void SoundSource::play() {
  stop([](const Voice& v) { return v.isClip; });
  if (clip_) mixer().add(*this, {clip_, 1, true, loop, mixer().now() + clip_.length()});
}
void SoundSource::playOnce(Sound sound, float share) {
  if (sound) mixer().add(*this, {sound, std::clamp(share, 0.0f, 1.0f), false, false, mixer().now() + sound.length()});
}
void SoundSource::stop() {
  stop([](const Voice&) { return true; });
}
void SoundSource::stop(bool (*which)(const Voice&)) {
  std::erase_if(voices, [&](const Voice& voice) {
    if (!which(voice)) return false;
    mixer().end(voice);
    return true;
  });
}
// Judged by time, not by channels: the answer is the same when there is no device or a voice found
// no free channel.
bool SoundSource::isPlaying() const {
  double now = mixer().now();
  return std::any_of(voices.begin(), voices.end(), [&](const Voice& v) { return v.loops || v.end > now; });
}

// --- device ------------------------------------------------------------------------------------------------------------------------------
Mixer& mixer() {
  static Mixer& one = *new Mixer;  // never freed: sources in static storage leave it at the end
  return one;
}
Mixer::Mixer() : clock(realTime) {
  world().phases.hear = [this] { followGame(); };
}

bool Mixer::open() {
  if (open_) return true;
  // The last 0 allows the device no format but the one asked for, as finish() hands over raw
  // samples that aren't converted.
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0 || Mix_OpenAudioDevice(kSampleRate, AUDIO_S16SYS, 2, 1024, nullptr, 0) != 0) {
    logWarning(std::string("the game is silent: ") + SDL_GetError());
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    return false;
  }
  open_ = true;
  channels.assign(Mix_AllocateChannels(kChannels), 0);
  startWaiting();
  return true;
}

// The order matters: channels stop before their chunks are freed, the thread ends before its takes
// are cleared, and the chunks, which only point into the takes, go before them. With the state at
// none, a finish() still to come returns early.
void Mixer::close() {
  if (!open_) return;
  open_ = false;
  Mix_HaltChannel(-1);
  for (SoundData* data : made) {
    if (data->maker.joinable()) data->maker.join();
    for (Mix_Chunk* chunk : data->chunks) Mix_FreeChunk(chunk);
    data->chunks.clear();
    data->takes.clear();
    data->state = SoundData::none;
  }
  made.clear();
  for (SoundSource* source : sources)
    for (Voice& voice : source->voices) voice.waits = true;  // for the next device
  Mix_CloseAudio();
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

// A pause is taken off now(): paused at 10 and resumed at 14, lost_ grows by 4 and now() goes on
// from 10. paused_ has to change before startWaiting(), since start() refuses while it is set.
void Mixer::pause(bool paused) {
  if (paused == paused_) return;
  if (paused)
    pausedAt_ = clock();
  else
    lost_ += clock() - pausedAt_;
  paused_ = paused;
  if (!open_) return;
  if (paused) return Mix_Pause(-1);
  Mix_Resume(-1);
  startWaiting();
}
// Acts only on a change. Loops that fall silent are ended and marked as waiting, so they come back
// from their beginning.
void Mixer::followGame() {
  if (loopsSilent_ == (frozen() || loopsOff)) return;
  loopsSilent_ = !loopsSilent_;
  if (!loopsSilent_) return startWaiting();
  for (SoundSource* source : sources)
    for (Voice& voice : source->voices)
      if (silenced(*source, voice)) {
        end(voice);
        voice.waits = true;
      }
}
double Mixer::now() const { return (paused_ ? pausedAt_ : clock()) - lost_; }

// --- what is heard -----------------------------------------------------------------------------------------------------------------------
void Mixer::add(SoundSource& source, Voice voice) {
  std::erase_if(source.voices, [now = now()](const Voice& v) { return !v.loops && v.end <= now; });
  source.voices.push_back(voice);
  if (open_) start(source, source.voices.back());
}

void Mixer::make(SoundData& data) {
  data.state = SoundData::making;
  made.push_back(&data);
  data.maker = std::thread([this, &data] {
    data.takes = data.render();
    runOnMain([this, &data] { finish(data); });
  });
}
void Mixer::finish(SoundData& data) {
  if (data.state != SoundData::making) return;  // the device was closed meanwhile
  data.maker.join();
  for (Samples& take : data.takes)
    data.chunks.push_back(Mix_QuickLoad_RAW(reinterpret_cast<Uint8*>(take.data()), Uint32(take.size() * sizeof take[0])));
  data.state = SoundData::ready;
  startWaiting();
}
void Mixer::startWaiting() {
  if (!open_) return;
  for (SoundSource* source : sources)
    for (Voice& voice : source->voices)
      if (voice.waits) start(*source, voice);
}

void Mixer::start(const SoundSource& source, Voice& voice) {
  SoundData& data = *voice.sound.data;
  if (data.state == SoundData::none) make(data);
  if (data.state != SoundData::ready || paused_ || silenced(source, voice)) return;
  // Until here a voice keeps waiting; from here on it has had its chance, and a late one or a
  // double is dropped. After a start at 5.00, the same sound played once at 5.02 is skipped, and
  // at 5.04 it is heard.
  voice.waits = false;
  double time = now();
  bool late = !voice.loops && voice.end <= time, together = !voice.isClip && std::abs(time - data.lastStart) < kTogether;
  if (late || together || data.chunks.empty()) return;
  data.lastStart = time;

  int takes = int(data.chunks.size());
  // Of three takes, after 1, steps of 1 and 2 lead to 2 and 0; a single take always gives 0.
  data.lastTake = (data.lastTake + looksRandom().range(1, takes)) % takes;  // never the same one twice in a row
  voice.channel = Mix_PlayChannel(-1, data.chunks[data.lastTake], voice.loops ? -1 : 0);
  if (voice.channel < 0) return;  // all are taken: nobody will miss one more
  channels[voice.channel] = voice.play = ++plays;
  applyVolume(source, voice);
}
// A channel is used again once its sound has ended. Its number then differs from voice.play, so
// end() and applyVolume() leave the newcomer alone.
bool Mixer::heard(const Voice& voice) const { return open_ && voice.channel >= 0 && channels[voice.channel] == voice.play; }
void Mixer::end(const Voice& voice) {
  if (!heard(voice)) return;
  // A paused channel isn't mixed, so a fade would not run before the pause ends.
  if (paused_)
    Mix_HaltChannel(voice.channel);
  else
    Mix_FadeOutChannel(voice.channel, kFadeOut);
}
void Mixer::applyVolume(const SoundSource& source, const Voice& voice) {
  if (heard(voice)) Mix_Volume(voice.channel, int(std::lround(source.volume() * voice.share * kHeadroom * MIX_MAX_VOLUME)));
}
