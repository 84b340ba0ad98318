// The options of the sanitizers, for every program that is built with them, however it is started.

#if defined(__has_feature)
#    if __has_feature(address_sanitizer) || __has_feature(thread_sanitizer)
#        define SYMBOLIZER "external_symbolizer_path=/usr/bin/llvm-symbolizer-19:"
#    endif
#endif

#ifdef SYMBOLIZER

extern "C" {

const char* __asan_default_options() {
    return SYMBOLIZER "strict_string_checks=1:handle_abort=1";
}

const char* __ubsan_default_options() {
    return SYMBOLIZER "print_stacktrace=1";
}

const char* __lsan_default_options() {
    return "print_suppressions=0";
}

// SDL asks the message bus about the screen saver, and the bus's library keeps what it made. So does Mesa's
// driver with what it knows of the processor.
const char* __lsan_default_suppressions() {
    return "leak:libdbus-1.so\nleak:libgallium";
}

// No library is unloaded: the leak detector looks at the end, and finds what a library keeps only through
// that library's own data.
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
