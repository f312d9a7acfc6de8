/// Graphics drivers leave memory behind when they are unloaded. As long as they stay, the leak check still
/// finds who holds it, and reports only what is ours.
extern "C" int dlclose(void*) {
  return 0;
}
