// Makes the game's resource files of the sources in resources/, whose README.md tells how they are written.
// usage: pack SOURCES OUTPUT

#include <atomic>
#include <cstdio>
#include <exception>
#include <functional>
#include <iomanip>
#include <mutex>
#include <sstream>
#include <stdexcept>
#include <thread>

#include "engine/base/Text.h"
#include "tools/pack/Archive.h"
#include "tools/pack/Atlas.h"
#include "tools/pack/Drawing.h"
#include "tools/pack/Sound.h"
#include "tools/pack/Workshop.h"

using namespace pack;
namespace fs = std::filesystem;

namespace {

constexpr const char* kFontFile = "/usr/share/fonts/truetype/wqy/wqy-microhei.ttc";
constexpr float kScale = 2;  // pixels a point

struct Picture {
  std::string name, drawing;
  int width, height;     // pixels
  bool loose = false;    // wanted as a file too
  std::string expanded;  // the drawing with all values worked out
};

/// One picture a line: name, size in points, drawing, its values as key=value.
std::vector<Picture> readList(const fs::path& file, Drawings& drawings) {
  std::vector<Picture> pictures;
  std::istringstream lines(readFile(file));
  int number = 0;
  for (std::string line; std::getline(lines, line);) {
    // Counts blank lines and comments as well, so that errors name the true line.
    ++number;
    std::istringstream words(line);
    Picture picture;
    if (!(words >> picture.name) || picture.name[0] == '#') continue;
    try {
      float width, height;
      char x;
      // In "24x16", `x` takes the letter between the numbers.
      if (!(words >> width >> x >> height >> picture.drawing) || x != 'x')
        throw std::runtime_error("name, size and drawing expected");
      Values values;
      // Skips blanks first, so that trailing ones don't produce an empty key.
      while (words >> std::ws && !words.eof()) {
        std::string key, value;
        // Ends at a blank too, because "loose" stands without a '='.
        for (char c; words.get(c) && c != '=' && c != ' ';) key += c;
        if (key == "loose") {
          picture.loose = true;
          continue;
        }
        // A value in quotes may contain blanks; one without quotes ends at the next blank.
        words >> std::quoted(value);
        values[key] = value;
      }
      // The list is in points, and 10.5 points become 21 pixels. The drawing is still given
      // points.
      picture.width = int(width * kScale), picture.height = int(height * kScale);
      picture.expanded = drawings.expand(picture.drawing, width, height, values);
    } catch (const std::exception& e) {
      throw std::runtime_error(file.string() + ":" + std::to_string(number) + ": " + e.what());
    }
    pictures.push_back(std::move(picture));
  }
  return pictures;
}

/// Calls `work` with 0 … count − 1 on all cores.
void inParallel(size_t count, const std::function<void(size_t)>& work) {
  // Each thread takes the next free number, so none is done twice and a slow one doesn't hold up
  // the rest.
  std::atomic<size_t> next = 0;
  std::mutex lock;
  std::exception_ptr failure;
  {
    // The threads join when this vector is destroyed at the end of the block. Only then is
    // `failure` read, without the lock.
    std::vector<std::jthread> threads;
    // hardware_concurrency() may return 0 if it doesn't know.
    for (size_t i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
      threads.emplace_back([&] {
        // An exception leaving a thread would end the program. Caught inside the loop, it lets the
        // remaining work go on; of several failures the last one caught is reported.
        for (size_t i; (i = next++) < count;) try {
            work(i);
          } catch (...) {
            std::lock_guard guard(lock);
            failure = std::current_exception();
          }
      });
  }
  if (failure) std::rethrow_exception(failure);
}

void makeAtlas(const std::string& name, const std::vector<Picture>& pictures, Workshop& workshop) {
  std::string source;
  for (const Picture& p : pictures)
    source += p.name + ' ' + std::to_string(p.width) + ' ' + p.expanded + '\n';
  std::string path = workshop.due(name, source, {name + ".plist", name + ".png"});
  if (path.empty()) return;
  // Has its full size beforehand, so each thread fills its own element without a lock and the
  // order stays that of the list.
  std::vector<Frame> frames(pictures.size());
  inParallel(pictures.size(), [&](size_t i) {
    const Picture& p = pictures[i];
    frames[i] = {p.name + ".png", render(p.expanded, p.width, p.height)};
  });
  writeAtlas(path, frames);
}

void makePictures(const std::vector<Picture>& pictures, Workshop& workshop) {
  // Workshop has no lock, so due() is called for all pictures here, before the threads start. The
  // pointers lead into `pictures`, which outlives the work.
  std::vector<std::pair<const Picture*, std::string>> due;
  for (const Picture& p : pictures) {
    std::string file = fs::path(p.name).has_extension() ? p.name : p.name + ".png";
    std::string path = workshop.due(file, std::to_string(p.width) + p.expanded, {file});
    if (!path.empty()) due.push_back({&p, path});
  }
  inParallel(due.size(), [&](size_t i) {
    const Picture& p = *due[i].first;
    render(p.expanded, p.width, p.height).savePng(due[i].second);
  });
}

void makeSounds(const fs::path& list, Workshop& workshop) {
  Sounds sounds(readFile(list));
  std::vector<std::pair<std::string, std::string>> due;
  // The source includes the settings of the instruments used, so changing one remakes just the
  // sounds that play it.
  for (const auto& [name, source] : sounds.files()) {
    std::string path = workshop.due("Sound/" + name, source, {"Sound/" + name});
    if (!path.empty()) due.push_back({name, path});
  }
  inParallel(due.size(), [&](size_t i) { sounds.write(due[i].first, due[i].second); });
}

/// Every character that a text of the game may show in a bitmap font.
std::set<char32_t> charactersIn(const std::vector<fs::path>& files) {
  std::set<char32_t> found;
  // Printable ASCII is in even if no text uses it.
  for (char32_t c = ' '; c < 127; ++c) found.insert(c);
  // Beyond that, control characters below 0xa0 and the byte order mark are left out, as they have
  // no glyph.
  for (const fs::path& file : files)
    for (char32_t c : eng::decodeUtf8(readFile(file)))
      if (c >= 0xa0 && c != 0xfeff) found.insert(c);
  return found;
}

void makeFont(const std::string& name, int size, const std::set<char32_t>& characters, Font& font,
              Workshop& workshop, Font::Look look = Font::Look::Rimmed) {
  std::string source;
  // The set is sorted, so the same characters give the same source whatever the order of the
  // files. The blank keeps neighbouring numbers apart.
  for (char32_t c : characters) source += std::to_string(c) + ' ';
  std::string path = workshop.due(name, source + std::to_string(size), {name + ".fnt", name + ".png"});
  if (!path.empty()) font.writeBitmapFont(path, size, characters, look);
}

void makeTables(const fs::path& sources, Workshop& workshop) {
  std::vector<fs::path> files = filesBelow(sources / "csv");
  // The line break in the key makes it match at the start of a line only, which can't be the first
  // line of the file.
  std::string config = readFile(sources / "GameConfig.txt"), key = "\narchive-password = ";
  size_t from = config.find(key);
  if (from == config.npos) throw std::runtime_error("GameConfig.txt names no archive-password");
  from += key.size();
  // Ends before either kind of line break. If the file ends without one, the count is larger than
  // what is left and substr takes the rest.
  std::string password = config.substr(from, config.find_first_of("\r\n", from) - from), source = password;
  // Names count as well as contents, so renaming a table remakes the archive.
  for (const fs::path& file : files) source += file.filename().string() + '\n' + readFile(file);
  std::string path = workshop.due("csv.zip", source, {"csv.zip"});
  if (!path.empty()) writeArchive(path, "csv", files, password);
}

void packAll(const fs::path& sources, const fs::path& output) {
  Workshop workshop(output);
  Font font(kFontFile);
  Drawings drawings(sources / "drawings", font);

  // Collects the pictures wanted as files of their own: this list, then the loose ones of each
  // atlas. They can be made only after the loop over the atlases.
  std::vector<Picture> loose = readList(sources / "pictures.txt", drawings);
  for (const fs::path& list : filesBelow(sources / "atlases")) {
    std::vector<Picture> pictures = readList(list, drawings);
    for (const Picture& p : pictures)
      if (p.loose) loose.push_back(p);
    // Keeps subfolders and drops the ending: "atlases/ui/main.txt" makes the atlas "ui/main".
    makeAtlas(fs::relative(list, sources / "atlases").replace_extension().string(), pictures, workshop);
  }
  makePictures(loose, workshop);

  std::vector<fs::path> texts = filesBelow(sources / "csv");
  texts.push_back(sources / "characters.txt");
  for (const char* folder :
       {"ccbi", "BuildsData", "LocalPlists", "LocalPlists_General", "MainCityMap", "WorldMap"})
    for (const fs::path& file : filesBelow(sources / folder)) {
      workshop.copy(file, fs::relative(file, sources).string());
      // The copied files may hold text too, so their characters go into the fonts. All must be
      // listed before charactersIn() below.
      texts.push_back(file);
    }

  std::set<char32_t> characters = charactersIn(texts), digits;
  for (char c : std::string("0123456789+-/:xK ")) digits.insert(char32_t(c));
  makeFont("font_chn_20", 20, characters, font, workshop);
  makeFont("font_chn_28", 28, characters, font, workshop);
  makeFont("font_brown_20", 20, characters, font, workshop, Font::Look::Brown);
  makeFont("font_number", 20, digits, font, workshop);
  makeTables(sources, workshop);
  makeSounds(sources / "sounds.txt", workshop);
  workshop.copy(kFontFile, "HYb1gj.ttc");
  workshop.copy(sources / "CityLevelUpAnimate.plist", "CityLevelUpAnimate.plist");

  // An exception on the way here skips this, so a failed run removes nothing from the output.
  workshop.finish();
}

}  // namespace

int main(int count, char** arguments) {
  // Exits with 2 for wrong usage and 1 for a failed run, so a calling script can tell them apart.
  if (count != 3) return fprintf(stderr, "usage: pack SOURCES OUTPUT\n"), 2;
  try {
    packAll(arguments[1], arguments[2]);
  } catch (const std::exception& e) {
    return fprintf(stderr, "%s\n", e.what()), 1;
  }
}
