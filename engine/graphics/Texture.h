#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Geometry.h"
#include "engine/graphics/Image.h"

namespace eng {

enum class TextureFormat { RGBA8888 = 0, RGB565 = 2, RGBA4444 = 4 };

/// A picture at the graphics side. It keeps nothing that a lost context would need: the window keeps its
/// context.
class Texture : public Object {
 public:
  /// Null where the image is empty, or too large for the device.
  static Texture* create(const Image& image);
  bool init(const Image& image);
  ~Texture() override;
  /// Shows another image from now on. False, and nothing changes, where it has another size or this texture
  /// another format.
  bool update(const Image& image);

  /// The picture's size in points.
  Size getContentSize() const;
  int getPixelsWide() const { return width_; }
  int getPixelsHigh() const { return height_; }
  unsigned getName() const { return name_; }

  /// For all textures made from now on.
  static void setDefaultFormat(TextureFormat format);
  static TextureFormat getDefaultFormat();

 private:
  unsigned name_ = 0;
  int width_ = 0, height_ = 0, window_ = 0;
  TextureFormat format_ = TextureFormat::RGBA8888;
};

/// Textures by file.
class TextureCache {
 public:
  static TextureCache* shared();

  /// Null, with one log line, for a missing or broken picture.
  Texture* add(const std::string& file);
  /// Decodes on a worker; the handler gets the texture or null on the main thread, in a later frame.
  void addAsync(const std::string& file, Callback<Texture*> handler);
  Texture* find(const std::string& file) const;
  void remove(const std::string& file);
  void removeAll();
  /// Lets go of what nothing else uses.
  void removeUnused();
  /// Logs what is held.
  void report() const;

 private:
  TextureCache();
  ~TextureCache();
  struct State;
  State* state_;
};

}  // namespace eng
