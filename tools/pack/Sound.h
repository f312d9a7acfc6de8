#pragma once

#include <map>
#include <string>
#include <vector>

namespace pack {

/// The sounds of resources/sounds.txt, whose head tells how they are written.
class Sounds {
 public:
  explicit Sounds(const std::string& text);

  /// File name → the text that it depends on.
  const std::map<std::string, std::string>& files() const { return files_; }

  /// Plays the instruments into a file, as MP3 or WAV by the name's ending.
  void write(const std::string& name, const std::string& path) const;

 private:
  struct Instrument;
  void play(const std::string& line, std::vector<float>& samples, bool loop) const;

  std::map<std::string, std::string> instruments_, files_;
};

}  // namespace pack
