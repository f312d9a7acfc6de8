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
