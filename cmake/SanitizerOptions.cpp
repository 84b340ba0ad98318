// The options of the sanitizers, for every program that is built with them, however it is started.

#if defined(__has_feature)
#    if __has_feature(address_sanitizer) || __has_feature(thread_sanitizer)
#        define SYMBOLIZER "external_symbolizer_path=/usr/bin/llvm-symbolizer-19:"
#    endif
#endif

#ifdef SYMBOLIZER

extern "C" {

// Freed memory is kept for a while, so that its use is noticed. Less of it than usual saves a sixth of the
// time that tests of the whole game take.
const char* __asan_default_options() {
    return SYMBOLIZER "strict_string_checks=1:handle_abort=1:quarantine_size_mb=64";
}

const char* __ubsan_default_options() {
    return SYMBOLIZER "print_stacktrace=1";
}

const char* __lsan_default_options() {
    return "print_suppressions=0";
}

// Two libraries keep some memory until the program ends: libdbus, which SDL uses for the screen saver, and
// Mesa's driver.
const char* __lsan_default_suppressions() {
    return "leak:libdbus-1.so\nleak:libgallium";
}

// Libraries are never unloaded. The leak detector runs when the program ends, and would report memory that
// only an unloaded library's data refers to.
int dlclose(void*) {
    return 0;
}

const char* __tsan_default_options() {
    return SYMBOLIZER "second_deadlock_stack=1";
}

// Libraries that are built without the sanitizer synchronise their threads in ways that it cannot see: Mesa,
// OpenAL and the tests' HTTP server.
const char* __tsan_default_suppressions() {
    return "race:swrast_dri.so\nrace:libgallium\nrace:libopenal.so\nrace:libcpp-httplib.so";
}
}

#endif
