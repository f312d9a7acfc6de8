#include "engine/ui/TextInput.h"

#include <SDL.h>

namespace eng::textinput {

namespace {
Listener<TextInputClient> client;
}

void start(Listener<TextInputClient> next) {
  const Listener<TextInputClient> former = client;
  if (next.get() == former.get()) return;
  const Ref<Object> alive = former.object();
  client = next;
  if (next) {
    SDL_StartTextInput();
  } else {
    SDL_StopTextInput();
  }
  if (former) former->inputEnded();
}

void stop(TextInputClient* ended) {
  if (ended && ended == client.get()) start(nullptr);
}

TextInputClient* current() {
  return client.get();
}

}  // namespace eng::textinput
