#pragma once

#include <array>
#include <cmath>
#include <cstdint>
#include <source_location>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/graphics/Texture.h"

namespace eng {

/// Colours are premultiplied with their alpha.
enum class Blend {
  Normal,    ///< (one, 1 − source alpha)
  Additive,  ///< (one, one)
  Light,     ///< (destination colour, one)
};

struct Vertex {
  float x, y, u, v;
  uint8_t r, g, b, a;
};
static_assert(sizeof(Vertex) == 20, "pictures are compared as bytes");

/// A premultiplied colour.
struct Tint {
  uint8_t r = 255, g = 255, b = 255, a = 255;

  Tint() = default;
  /// `opacity` is 0 to 1.
  Tint(Color color, float opacity) : a(uint8_t(std::clamp(opacity, 0.f, 1.f) * 255 + 0.5f)) {
    r = uint8_t(color.r * a / 255);
    g = uint8_t(color.g * a / 255);
    b = uint8_t(color.b * a / 255);
  }
};

/// Sets the four corners of a rectangle `box`, which `toWorld` leads to the window, to show the part `part`
/// of a picture, which `toTexture` leads to texture coordinates. A part of negative width or height is
/// mirrored.
inline void setQuad(Vertex* corners, const Transform& toWorld, const Rect& box, Tint tint,
                    const Transform& toTexture = {}, const Rect& part = {}) {
  const Vec2 at = toWorld(box.origin()), uv = toTexture(part.origin());
  const Vec2 right{toWorld.a * box.width, toWorld.b * box.width},
      up{toWorld.c * box.height, toWorld.d * box.height};
  const Vec2 uvRight{toTexture.a * part.width, toTexture.b * part.width};
  const Vec2 uvUp{toTexture.c * part.height, toTexture.d * part.height};
  const auto set = [&](int i, Vec2 p, Vec2 t) {
    corners[i] = {p.x, p.y, t.x, t.y, tint.r, tint.g, tint.b, tint.a};
  };
  set(0, at, uv);
  set(1, at + right, uv + uvRight);
  set(2, at + up, uv + uvUp);
  set(3, at + right + up, uv + uvRight + uvUp);
}

/// A turn in space about an axis that lies in the picture.
struct Turn {
  float degrees = 0;
  float axis = 0;      ///< degrees from the vertical
  float distance = 1;  ///< of the viewer; 1 shows the picture in its own size
};

/// Collects what nodes draw and gives it to OpenGL in as few calls as possible; a picture of the window that
/// is the same as the one before isn't drawn at all. All places are points of the window. Each of its calls
/// sets all the OpenGL state that it needs.
class Renderer {
 public:
  static Renderer* shared();

  /// One picture of the window.
  void begin(int frameWidth, int frameHeight, Size winSize);
  /// False when the picture is the same as the last one: then nothing was drawn.
  bool end();
  /// The next picture is drawn in any case: what the same textures show, or the window itself, may be new.
  void forgetLastPicture() { isForgotten_ = true; }
  /// Before the window closes. Textures that are left over then draw nothing in the next one.
  void closeWindow();
  /// Changes with each window.
  static int getWindowCount();

  /// Room for so many quads (at most `kMostQuads`), of four corners each, to be filled by the caller at once:
  /// lower left, lower right, upper left, upper right. No texture: plain colours.
  Vertex* add(Texture* texture, Blend blend, int quads) {
    if (texture != texture_ || blend != blend_ || picture_.count + 4 * quads > limit_) {
      startBatch(texture, blend);
    }
    Vertex* corners = picture_.vertices.data() + picture_.count;
    picture_.count += 4 * quads;
    return corners;
  }
  static constexpr int kMostQuads = 4096;
  /// Round points of `size` points, whose colours are the vertices'.
  void points(const Vertex* centres, int count, float size, Blend blend = Blend::Normal);

  /// Draws only inside this rectangle and those pushed before.
  void pushClip(const Rect& world);
  void popClip();
  /// What isn't clipped now: nothing outside it needs to be drawn.
  const Rect& getVisibleRect() const { return clips_.back(); }
  /// Whether something of this box, which `toWorld` leads to the window, may be seen. To be asked before
  /// `add`: corners cost much more than this.
  bool isVisible(const Transform& toWorld, const Rect& box) const {
    const Rect& visible = getVisibleRect();
    const Vec2 middle = toWorld(box.middle());
    const float width = std::abs(toWorld.a * box.width) + std::abs(toWorld.c * box.height);
    const float height = std::abs(toWorld.b * box.width) + std::abs(toWorld.d * box.height);
    return std::abs(middle.x - visible.x - visible.width / 2) * 2 < width + visible.width &&
           std::abs(middle.y - visible.y - visible.height / 2) * 2 < height + visible.height;
  }

  /// Turns what is drawn until `popTurn` about `centre`.
  void pushTurn(const Turn& turn, Vec2 centre);
  void popTurn();

  /// From here on, drawing marks a form instead of colouring.
  void beginMask();
  /// From here on, only what lies inside the form is drawn, or only what lies outside.
  void useMask(bool outside);
  void endMask();

  /// The window's last picture.
  Image read() const;
  /// Since the frame's beginning.
  int getDrawCalls() const { return drawCalls_; }

 private:
  using Matrix = std::array<float, 9>;  // columns; homogeneous points of the plane
  enum class Mask { None, Mark, Inside, Outside };
  /// Quads that need one call, with all the state that they are drawn with.
  struct Batch {
    int first, count;  // vertices
    Ref<Texture> texture;
    Blend blend;
    Mask mask;
    int form;  // the number of the mask's form in the picture
    std::array<int, 4> scissor;
    Matrix projection;
    bool operator==(const Batch&) const = default;
  };
  struct Picture {
    std::vector<Batch> batches;
    std::vector<Vertex> vertices;  // with room for more
    int count = 0;
    bool operator==(const Picture& other) const;
  };
  Renderer() = default;
  void start();
  void startBatch(Texture* texture, Blend blend);
  void flush();
  void draw(const Batch& batch);

  int width_ = 0, height_ = 0;          // pixels
  Size size_;                           // points
  std::vector<Rect> clips_ = {Rect()};  // the first is all of the window
  std::vector<Matrix> projections_ = {Matrix{}};
  Picture picture_, last_;
  bool isForgotten_ = true;
  int first_ = 0, limit_ = 0;  // of the batch that is being filled
  int drawCalls_ = 0;
  Mask mask_ = Mask::None;
  int forms_ = 0;
  Ref<Texture> texture_, white_, disc_;
  Blend blend_ = Blend::Normal;
  unsigned indices_ = 0, program_ = 0, maskProgram_ = 0;
};

/// Logs the errors that OpenGL has met since the last call.
void logOpenGLError(std::source_location place = std::source_location::current());

}  // namespace eng
