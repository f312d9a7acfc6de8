// What every test program brings along.

#include <cstdlib>

/// Windows stay unseen and sounds unheard, unless told otherwise.
[[gnu::constructor]] static void playQuietly() {
  setenv("SDL_VIDEODRIVER", "offscreen", 0);
  setenv("SDL_AUDIODRIVER", "dummy", 0);
}

/// Graphics drivers leave memory behind when they are unloaded. As long as they stay, the leak check still
/// finds who holds it, and reports only what is ours.
extern "C" int dlclose(void*) {
  return 0;
}

/// The sanitizer guesses where libraries keep what belongs to a thread, and now and then guesses wrong and
/// ends the test.
extern "C" const char* __asan_default_options() {
  return "intercept_tls_get_addr=0";
}
