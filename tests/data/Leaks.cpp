// What the leak check of the sanitized build lets pass: the records of the design tables last
// as long as the process, also those whose row was replaced; so does what the kernel makes at
// its first use. The graphics driver keeps blocks of its own.
extern "C" const char* __lsan_default_suppressions();
extern "C" const char* __lsan_default_suppressions() {
    return "leak:TableRow::record\nleak:loadTable\nleak:Tables::\nleak:readWars\nleak:loadChannels\nleak:Chess::Init\nleak:_dri.so\n";
}

#if __has_feature(address_sanitizer)
// The driver stays loaded, so that its blocks can be told by its name.
extern "C" int dlclose(void*) { return 0; }

// Clang 14 guesses the bounds of the driver's thread-local blocks, and its leak check crashes
// when a block happens to lie where the guess is wrong.
extern "C" const char* __asan_default_options();
extern "C" const char* __asan_default_options() { return "intercept_tls_get_addr=0"; }
#endif
