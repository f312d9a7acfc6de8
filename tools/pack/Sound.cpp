/*
 * Makes sound files out of text. The constructor sorts the lines into instruments and files and
 * appends an instrument's settings to each line that plays it, so a file's entry holds all that
 * its sound depends on. Writing reads that entry back, mixes the notes of each line into one mono
 * buffer, adds echoes, evens out the loudness and encodes. Playing and writing change no members,
 * so several files can be written at once.
 */
#include "tools/pack/Sound.h"

#include <sndfile.h>

#include <algorithm>
#include <cmath>
#include <sstream>
#include <stdexcept>

#include "engine/base/Text.h"

namespace pack {
namespace {

constexpr int kRate = 44100;

/// "A4" = 440; "C#5", "Eb3".
double frequency(const std::string& note) {
  // The position of a letter is its distance from C in semitones, with blanks for the black keys:
  // C is 0, E 4, F 5, A 9.
  constexpr const char* kNames = "C D EF G A B";
  const char* at = note.empty() ? nullptr : std::char_traits<char>::find(kNames, 12, note[0]);
  // A blank is found among the names too, so it has to be refused separately.
  if (!at || note[0] == ' ') throw std::runtime_error("no note: '" + note + "'");
  size_t octave = 1;
  int half = int(at - kNames) - 9;
  if (note[1] == '#') ++half, ++octave;
  if (note[1] == 'b') --half, ++octave;
  // For "C#5", half is 0 - 9 + 1 = -8, so the exponent is -8/12 + 5 - 4 = 1/3 and the result about
  // 554.
  return 440 * std::pow(2, half / 12. + std::stoi(note.substr(octave)) - 4);
}

}  // namespace

struct Sounds::Instrument {
  std::vector<std::pair<double, double>> tones = {{1, 1}};  // multiple of the note's pitch, loudness
  // Attack and decay are in seconds, noise is a share from 0 to 1, glide is in octaves a second
  // and shiver in octaves up and down. Any hold but 0 sustains the note for its length.
  double attack = .003, decay = .4, hold = 0, noise = 0, glide = 0, shiver = 0;

  explicit Instrument(const std::string& text) {
    std::istringstream words(text);
    for (std::string word; words >> word;) {
      size_t sign = word.find('=');
      // Without a '=', sign + 1 wraps round to 0 and the value is the whole word, so a bare
      // "decay" fails in stod.
      std::string name = word.substr(0, sign), value = word.substr(std::min(word.size(), sign + 1));
      if (name == "tones") {
        tones.clear();
        for (const std::string& tone : eng::split(value, ',')) {
          size_t colon = tone.find(':');
          // "2:.5" adds a tone at twice the pitch, half as loud.
          tones.push_back({std::stod(tone.substr(0, colon)), std::stod(tone.substr(colon + 1))});
        }
        continue;
      }
      double* setting = name == "attack"   ? &attack
                        : name == "decay"  ? &decay
                        : name == "hold"   ? &hold
                        : name == "noise"  ? &noise
                        : name == "glide"  ? &glide
                        : name == "shiver" ? &shiver
                                           : nullptr;
      if (!setting) throw std::runtime_error("unknown setting " + word);
      *setting = std::stod(value);
    }
  }

  /// Loudness `time` seconds after the start of a note of that length.
  double level(double time, double length) const {
    double rise = std::min(1., time / attack);
    // Without hold the note rings out from its start, whatever its length: after `decay` seconds
    // it is down to about 0.37.
    if (!hold) return rise * std::exp(-time / decay);
    return rise * (time < length ? 1 : std::exp(-(time - length) / decay));
  }

  std::vector<float> sound(double pitch, double length) const {
    // After six decays the level is about 0.0025, so little is lost by ending there. The default
    // decay of .4 without hold gives 2.4 seconds.
    std::vector<float> samples(size_t(((hold ? length : 0) + decay * 6) * kRate));
    // A fixed seed gives the same noise on every run.
    uint32_t random = 1;
    double hiss = 0, turn = 0;
    for (size_t i = 0; i < samples.size(); ++i) {
      double time = double(i) / kRate, value = 0;
      // Adds up turns of the wave instead of multiplying pitch by time, which would make the phase
      // jump about while glide or shiver changes the pitch.
      turn += pitch * std::pow(2, glide * time + shiver * std::sin(time * 33)) / kRate;
      for (auto [multiple, part] : tones)  // high tones fade sooner
        value +=
            part * std::sin(2 * M_PI * turn * multiple) * std::exp(-time * (multiple - 1) * (hold ? 0 : 2));
      if (noise) {
        // Relies on unsigned overflow; the upper 24 bits are then scaled to -1 … 1.
        random = random * 1664525 + 1013904223;
        // A low-pass filter that follows the pitch, so low notes hiss more dully. At 440 the hiss
        // moves about 6% of the way to each new random value; the limit of 1 keeps it from
        // overshooting.
        hiss += ((random >> 8) / 8388608. - 1 - hiss) * std::min(1., pitch * 6 / kRate);
        value = value * (1 - noise) + hiss * 3 * noise;
      }
      samples[i] = float(value * level(time, length));
    }
    return samples;
  }
};

Sounds::Sounds(const std::string& text) {
  std::istringstream lines(text);
  std::string current;
  for (std::string line; std::getline(lines, line);) {
    std::istringstream words(line);
    std::string first, name;
    if (!(words >> first) || first[0] == '#') continue;
    // A line without indent starts an instrument or a file; an indented one belongs to the file
    // above it. `current` is empty after an instrument, so indented lines there are skipped.
    if (line[0] != ' ') {
      current = first == "instrument" && words >> name ? "" : first;
      std::string rest;
      std::getline(words, rest);
      if (current.empty())
        instruments_[name] = rest;
      else
        files_[current] = rest + '\n';
    } else if (!current.empty()) {
      // An instrument has to stand above the first line that plays it.
      if (!instruments_.contains(first)) throw std::runtime_error("unknown instrument: " + line);
      files_[current] += line + " |" + instruments_[first] + '\n';
    }
  }
}

// `line` is one built by the constructor, with the settings after the '|'. For a loop, `samples`
// must have its final length already, as notes wrap round in it; otherwise it grows to fit.
void Sounds::play(const std::string& line, std::vector<float>& samples, bool loop) const {
  size_t bar = line.find('|');
  std::istringstream words(line.substr(0, bar));
  Instrument instrument(line.substr(bar + 1));
  std::string name;
  double start, step, loudness;
  if (!(words >> name >> start >> step >> loudness))
    throw std::runtime_error("start, step, loudness expected: " + line);
  // With a step of .25, "C4 - - E4" is C4 for .75 seconds, then E4 for .25.
  std::vector<std::pair<std::string, int>> notes;  // with their length in steps
  for (std::string word; words >> word;)
    if (word == "-" && !notes.empty())
      ++notes.back().second;
    else
      notes.push_back({word, 1});

  // The same note at the same length sounds the same, so it is computed once for the line.
  std::map<std::pair<std::string, int>, std::vector<float>> played;
  for (const auto& [chord, steps] : notes) {
    size_t first = size_t(start * kRate);
    // Moves on before the test for ".", so that a rest takes its time too.
    start += steps * step;
    if (chord == ".") continue;
    for (const std::string& note : eng::split(chord, '+')) {
      std::vector<float>& sound = played[{note, steps}];
      if (sound.empty()) sound = instrument.sound(frequency(note), steps * step);
      if (!loop) samples.resize(std::max(samples.size(), first + sound.size()));
      // What rings past the end of a loop goes on at its beginning. Without a loop the buffer was
      // made long enough, and the modulo changes nothing.
      for (size_t i = 0; i < sound.size(); ++i)
        samples[(first + i) % samples.size()] += float(sound[i] * loudness);
    }
  }
}

void Sounds::write(const std::string& name, const std::string& path) const {
  std::istringstream lines(files_.at(name));
  std::string settings, line;
  // The first line of an entry holds the file's own settings, the others are for play().
  std::getline(lines, settings);
  std::istringstream words(settings);
  double room = 0, loopLength = 0, volume = .9, value;
  for (std::string setting; words >> setting >> value;)
    (setting == "loop" ? loopLength : setting == "room" ? room : volume) = value;
  std::vector<float> samples(size_t(loopLength * kRate));
  while (std::getline(lines, line)) play(line, samples, loopLength > 0);

  // A few echoes make a room; in a loop they go on at its beginning.
  std::vector<float> dry = samples;
  for (auto [delay, part] :
       {std::pair(.031, .5), {.047, .4}, {.071, .33}, {.109, .25}, {.163, .18}, {.241, .12}}) {
    size_t shift = size_t(delay * kRate);
    if (!room) break;
    // Makes space for the end of the echo, which the loop below would otherwise wrap round to the
    // beginning.
    if (!loopLength) samples.resize(std::max(samples.size(), dry.size() + shift));
    for (size_t i = 0; i < dry.size(); ++i)
      samples[(i + shift) % samples.size()] += float(dry[i] * part * room);
  }
  // Starting above 0 avoids a division by 0 in silence and limits how far a very faint sound is
  // raised.
  float peak = .01f;
  for (float s : samples) peak = std::max(peak, std::fabs(s));
  // Brings the loudest sample to `volume`. The trimming of the quiet end has to follow, as its
  // limit is meant for the final loudness.
  for (float& s : samples) s *= float(volume) / peak;
  while (!loopLength && samples.size() > 1 && std::fabs(samples.back()) < .002f) samples.pop_back();

  SF_INFO info{};
  info.samplerate = kRate;
  info.channels = 1;
  info.format =
      path.ends_with(".mp3") ? SF_FORMAT_MPEG | SF_FORMAT_MPEG_LAYER_III : SF_FORMAT_WAV | SF_FORMAT_PCM_16;
  SNDFILE* file = sf_open(path.c_str(), SFM_WRITE, &info);
  bool written =
      file && sf_write_float(file, samples.data(), sf_count_t(samples.size())) == sf_count_t(samples.size());
  // sf_close runs whenever the file was opened, even after a failed write, and can report an error
  // of its own.
  if (!file || sf_close(file) || !written)
    throw std::runtime_error("can't write " + path + ": " + sf_strerror(nullptr));
}

}  // namespace pack
