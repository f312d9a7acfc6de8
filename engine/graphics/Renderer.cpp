#include "engine/graphics/Renderer.h"

#include <GLES2/gl2.h>
#include <malloc.h>

#include <cmath>
#include <cstddef>
#include <cstring>
#include <numbers>

#include "engine/base/Log.h"

namespace eng {

namespace {

int windowCount = 0;

enum Attribute { kPosition, kTexture, kColor };

const char* const kVertexShader = R"(
uniform mat3 projection;
attribute vec2 position, texture;
attribute vec4 color;
varying vec2 at;
varying lowp vec4 tint;
void main() {
  vec3 p = projection * vec3(position, 1.0);
  gl_Position = vec4(p.xy, 0.0, p.z);
  at = texture;
  tint = color;
})";

const char* const kFragmentShader = R"(
precision mediump float;
uniform sampler2D picture;
varying vec2 at;
varying lowp vec4 tint;
void main() {
  gl_FragColor = texture2D(picture, at) * tint;
})";

// Where a picture is transparent it marks nothing.
const char* const kMaskShader = R"(
precision mediump float;
uniform sampler2D picture;
varying vec2 at;
varying lowp vec4 tint;
void main() {
  if (texture2D(picture, at).a * tint.a < 0.05) discard;
  gl_FragColor = tint;
})";

unsigned makeProgram(const char* fragmentShader) {
  const unsigned program = glCreateProgram();
  const auto attach = [&](GLenum type, const char* source) {
    const unsigned shader = glCreateShader(type);
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    glAttachShader(program, shader);
    glDeleteShader(shader);
  };
  attach(GL_VERTEX_SHADER, kVertexShader);
  attach(GL_FRAGMENT_SHADER, fragmentShader);
  glBindAttribLocation(program, kPosition, "position");
  glBindAttribLocation(program, kTexture, "texture");
  glBindAttribLocation(program, kColor, "color");
  glLinkProgram(program);
  int linked = 0;
  glGetProgramiv(program, GL_LINK_STATUS, &linked);
  char text[1000] = "";
  if (!linked) glGetProgramInfoLog(program, sizeof(text), nullptr, text);
  ENG_CHECK(linked, text);
  return program;
}

Texture* makePicture(int side, uint8_t (*alpha)(float fromMiddle)) {
  Image image{side, side, {}};
  for (int i = 0; i < side * side; ++i) {
    const float x = i % side + 0.5f - side / 2.f, y = i / side + 0.5f - side / 2.f;
    image.pixels.insert(image.pixels.end(), 4, alpha(std::hypot(x, y)));
  }
  return Texture::create(image);
}

using Matrix = std::array<float, 9>;

Matrix operator*(const Matrix& a, const Matrix& b) {
  Matrix product{};
  for (int column = 0; column < 3; ++column) {
    for (int row = 0; row < 3; ++row) {
      for (int i = 0; i < 3; ++i) product[column * 3 + row] += a[i * 3 + row] * b[column * 3 + i];
    }
  }
  return product;
}

/// Not-a-number counts as 0.
int toPixel(float points, float pixelsPerPoint, int most) {
  const float pixel = std::round(points * pixelsPerPoint);
  return pixel > 0 ? int(std::min(pixel, float(most))) : 0;
}

}  // namespace

Renderer* Renderer::shared() {
  static auto* renderer = new Renderer();  // never destroyed: the window is gone before the process ends
  return renderer;
}

int Renderer::getWindowCount() {
  return windowCount;
}

void Renderer::closeWindow() {
  *this = Renderer();
  ++windowCount;
}

void Renderer::start() {
#ifdef __GLIBC__
  // Drawing in software takes some megabytes for each frame. Without this the C library hands them back to
  // the system every time, which costs more than all the drawing calls.
  mallopt(M_TRIM_THRESHOLD, 64 << 20);
#endif
  std::vector<uint16_t> indices;
  for (int i = 0; i < 4 * kMostQuads; i += 4) {
    for (const int corner : {0, 1, 2, 2, 1, 3}) indices.push_back(uint16_t(i + corner));
  }
  glGenBuffers(1, &indices_);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices_);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * 2), indices.data(), GL_STATIC_DRAW);
  program_ = makeProgram(kFragmentShader);
  maskProgram_ = makeProgram(kMaskShader);
  const TextureFormat format = Texture::getDefaultFormat();
  Texture::setDefaultFormat(TextureFormat::RGBA8888);
  white_ = makePicture(1, [](float) { return uint8_t(255); });
  disc_ = makePicture(32, [](float r) { return uint8_t(std::clamp(16.5f - r, 0.f, 1.f) * 255); });
  Texture::setDefaultFormat(format);
}

void Renderer::begin(int frameWidth, int frameHeight, Size winSize) {
  drawCalls_ = 0;
  width_ = frameWidth;
  height_ = frameHeight;
  size_ = winSize;
  clips_ = {Rect({}, winSize)};
  projections_ = {Matrix{2 / winSize.width, 0, 0, 0, 2 / winSize.height, 0, -1, -1, 1}};
}

bool Renderer::end() {
  flush();
  const bool isNew = std::exchange(isForgotten_, false) || picture_ != last_;
  if (isNew) {
    glDisable(GL_SCISSOR_TEST);
    glColorMask(true, true, true, true);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    int form = 0;
    for (const Batch& batch : picture_.batches) {
      if (batch.mask != Mask::None && std::exchange(form, batch.form) != batch.form) {
        glDisable(GL_SCISSOR_TEST);
        glClearStencil(0);
        glClear(GL_STENCIL_BUFFER_BIT);
      }
      draw(batch);
    }
    std::swap(picture_, last_);
  }
  picture_.batches.clear();
  picture_.count = first_ = limit_ = forms_ = 0;
  texture_ = nullptr;
  logOpenGLError();
  return isNew;
}

bool Renderer::Picture::operator==(const Picture& other) const {
  return count == other.count && batches == other.batches &&
         (count == 0 || std::memcmp(vertices.data(), other.vertices.data(), count * sizeof(Vertex)) == 0);
}

void Renderer::startBatch(Texture* texture, Blend blend) {
  if (!disc_) start();
  flush();
  limit_ = picture_.count + 4 * kMostQuads;
  if (int(picture_.vertices.size()) < limit_) picture_.vertices.resize(2 * size_t(limit_));
  texture_ = texture;
  blend_ = blend;
}

void Renderer::points(const Vertex* centres, int count, float size, Blend blend) {
  if (!disc_) start();
  const float r = size / 2;
  for (const Vertex* p = centres; p != centres + count; ++p) {
    Vertex* corner = add(disc_, blend, 1);
    corner[0] = {p->x - r, p->y - r, 0, 1, p->r, p->g, p->b, p->a};
    corner[1] = {p->x + r, p->y - r, 1, 1, p->r, p->g, p->b, p->a};
    corner[2] = {p->x - r, p->y + r, 0, 0, p->r, p->g, p->b, p->a};
    corner[3] = {p->x + r, p->y + r, 1, 0, p->r, p->g, p->b, p->a};
  }
}

void Renderer::flush() {
  const int first = first_, count = picture_.count - first;
  if (count == 0) return;
  const Rect visible = getVisibleRect();
  const float scaleX = width_ / size_.width, scaleY = height_ / size_.height;
  const int left = toPixel(visible.x, scaleX, width_), right = toPixel(visible.maxX(), scaleX, width_);
  const int bottom = toPixel(visible.y, scaleY, height_), top = toPixel(visible.maxY(), scaleY, height_);
  if (left < right && bottom < top) {
    ++drawCalls_;
    picture_.batches.push_back({first,
                                count,
                                texture_ ? texture_ : white_,
                                blend_,
                                mask_,
                                forms_,
                                {left, bottom, right - left, top - bottom},
                                projections_.back()});
  } else {
    picture_.count = first;
  }
  first_ = picture_.count;
}

void Renderer::draw(const Batch& batch) {
  glViewport(0, 0, width_, height_);
  glEnable(GL_SCISSOR_TEST);
  glScissor(batch.scissor[0], batch.scissor[1], batch.scissor[2], batch.scissor[3]);
  glDisable(GL_CULL_FACE);
  glDisable(GL_DEPTH_TEST);
  const bool marks = batch.mask == Mask::Mark;
  glColorMask(!marks, !marks, !marks, !marks);
  if (batch.mask == Mask::None) {
    glDisable(GL_STENCIL_TEST);
  } else {
    glEnable(GL_STENCIL_TEST);
    glStencilFunc(marks ? GL_ALWAYS : batch.mask == Mask::Inside ? GL_EQUAL : GL_NOTEQUAL, 1, 0xff);
    glStencilOp(GL_KEEP, GL_KEEP, marks ? GL_REPLACE : GL_KEEP);
  }
  glEnable(GL_BLEND);
  if (batch.blend == Blend::Normal) {
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  } else {
    glBlendFunc(batch.blend == Blend::Light ? GL_DST_COLOR : GL_ONE, GL_ONE);
  }
  const unsigned program = marks ? maskProgram_ : program_;
  glUseProgram(program);
  glUniformMatrix3fv(glGetUniformLocation(program, "projection"), 1, GL_FALSE, batch.projection.data());
  glActiveTexture(GL_TEXTURE0);
  glBindTexture(GL_TEXTURE_2D, batch.texture->getName());
  glBindBuffer(GL_ARRAY_BUFFER, 0);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices_);
  const Vertex* vertices = &picture_.vertices[batch.first];
  const auto attribute = [&](Attribute index, int size, GLenum type, const void* data) {
    glEnableVertexAttribArray(index);
    glVertexAttribPointer(index, size, type, type == GL_UNSIGNED_BYTE, sizeof(Vertex), data);
  };
  attribute(kPosition, 2, GL_FLOAT, &vertices->x);
  attribute(kTexture, 2, GL_FLOAT, &vertices->u);
  attribute(kColor, 4, GL_UNSIGNED_BYTE, &vertices->r);
  glDrawElements(GL_TRIANGLES, batch.count / 4 * 6, GL_UNSIGNED_SHORT, nullptr);
}

void Renderer::pushClip(const Rect& world) {
  flush();
  clips_.push_back(getVisibleRect().intersection(world));
}

void Renderer::popClip() {
  flush();
  clips_.pop_back();
}

void Renderer::pushTurn(const Turn& turn, Vec2 centre) {
  flush();
  // Along `axis` nothing changes; across it the picture narrows, and one side comes nearer to the viewer.
  constexpr float kDegree = std::numbers::pi_v<float> / 180;
  const float viewer = size_.height;
  const float x = std::cos(turn.axis * kDegree), y = std::sin(turn.axis * kDegree);
  const float narrow = std::cos(turn.degrees * kDegree) - 1,
              depth = std::sin(turn.degrees * kDegree) / viewer;
  const Matrix about{1 + x * x * narrow, x * y * narrow, x * depth, x * y * narrow,
                     1 + y * y * narrow, y * depth,      0,         0,
                     turn.distance};
  const Matrix there{1, 0, 0, 0, 1, 0, -centre.x, -centre.y, 1},
      back{1, 0, 0, 0, 1, 0, centre.x, centre.y, 1};
  projections_.push_back(projections_.back() * back * about * there);
}

void Renderer::popTurn() {
  flush();
  projections_.pop_back();
}

void Renderer::beginMask() {
  flush();
  ++forms_;
  mask_ = Mask::Mark;
}

void Renderer::useMask(bool outside) {
  flush();
  mask_ = outside ? Mask::Outside : Mask::Inside;
}

void Renderer::endMask() {
  flush();
  mask_ = Mask::None;
}

Image Renderer::read() const {
  Image image{width_, height_, {}};
  const size_t row = size_t(image.width) * 4;
  image.pixels.resize(row * image.height);
  glPixelStorei(GL_PACK_ALIGNMENT, 1);
  glReadPixels(0, 0, image.width, image.height, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
  for (int y = 0; y < image.height / 2; ++y) {
    const auto upper = image.pixels.begin() + ptrdiff_t(y * row);
    std::swap_ranges(upper, upper + ptrdiff_t(row), image.pixels.end() - ptrdiff_t((y + 1) * row));
  }
  return image;
}

void logOpenGLError(std::source_location place) {
  while (const unsigned error = glGetError()) {
    log("OpenGL error 0x%04X in %s %s %d", error, place.file_name(), place.function_name(),
        int(place.line()));
  }
}

}  // namespace eng
