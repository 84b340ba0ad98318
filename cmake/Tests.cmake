# What ctest runs depends on the preset: all tests and short fuzzing in "check", tests with several threads in
# "thread", benchmarks in "play". The target "checked" builds just that.
include(GoogleTest)
add_custom_target(checked)

add_library(test_options INTERFACE)
target_include_directories(test_options INTERFACE ${CMAKE_SOURCE_DIR}/tests)
target_link_libraries(test_options INTERFACE GTest::gtest GTest::gmock GTest::gtest_main)
# Each test starts its program anew. At a fixed address, the sanitizers' large tables need no relocation.
if(SANITIZE MATCHES address)
    target_link_options(test_options INTERFACE -no-pie)
endif()

# Builds a library of test fixtures from files below tests/, for the tests of several folders.
function(add_fixtures name)
    cmake_parse_arguments(ARG "" "" "USES" ${ARGN})
    if(NOT SANITIZE)
        return()
    endif()
    list(TRANSFORM ARG_UNPARSED_ARGUMENTS PREPEND ${CMAKE_SOURCE_DIR}/tests/ OUTPUT_VARIABLE sources)
    add_library(${name} STATIC EXCLUDE_FROM_ALL ${sources})
    find_precompiled(headers ${ARG_USES})
    target_link_libraries(${name} PUBLIC test_options ${ARG_USES})
    target_precompile_headers(${name} REUSE_FROM ${headers}_tests)
    set_target_properties(${name} PROPERTIES PRECOMPILED ${headers})
endfunction()

# Builds the tests of a folder as one program. THREADS: they use several threads, so they also run with the thread
# sanitizer.
function(add_test_folder name)
    cmake_parse_arguments(ARG "THREADS" "" "USES" ${ARGN})
    if(NOT SANITIZE OR (SANITIZE STREQUAL "thread" AND NOT ARG_THREADS))
        return()
    endif()
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/${name}/*.cpp)
    if(NOT sources) # none yet
        return()
    endif()
    add_executable(test_${name} ${sources})
    find_precompiled(headers ${ARG_USES})
    target_link_libraries(test_${name} PRIVATE common_tests test_options ${ARG_USES} PkgConfig::HTTPLIB)
    target_precompile_headers(test_${name} REUSE_FROM ${headers}_tests)
    # A value would appear as the bytes that it has in memory.
    gtest_discover_tests(test_${name} NO_PRETTY_VALUES DISCOVERY_TIMEOUT 300 PROPERTIES TIMEOUT 900)
    add_dependencies(checked test_${name})
endfunction()

# Builds some of the tests without sanitizers, for long runs that are started by hand.
function(add_long_run name)
    cmake_parse_arguments(ARG "" "" "USES" ${ARGN})
    if(SANITIZE)
        return()
    endif()
    list(TRANSFORM ARG_UNPARSED_ARGUMENTS PREPEND ${CMAKE_SOURCE_DIR}/tests/ OUTPUT_VARIABLE sources)
    add_executable(${name} EXCLUDE_FROM_ALL ${sources})
    find_precompiled(headers ${ARG_USES})
    target_link_libraries(${name} PRIVATE common_tests test_options ${ARG_USES} PkgConfig::HTTPLIB)
    target_precompile_headers(${name} REUSE_FROM ${headers}_tests)
endfunction()

# Builds benchmarks/NAME.cpp. Its limits are described in benchmarks/Limit.h.
function(add_benchmark name)
    cmake_parse_arguments(ARG "" "" "USES" ${ARGN})
    if(SANITIZE)
        return()
    endif()
    add_executable(benchmark_${name} benchmarks/${name}.cpp benchmarks/Limit.cpp benchmarks/Allocations.cpp)
    find_precompiled(headers ${ARG_USES})
    target_link_libraries(benchmark_${name} PRIVATE common ${ARG_USES} benchmark::benchmark)
    target_include_directories(benchmark_${name} PRIVATE ${CMAKE_SOURCE_DIR}/tests) # for their fixtures
    target_precompile_headers(benchmark_${name} REUSE_FROM ${headers})
    add_test(NAME ${name} COMMAND benchmark_${name})
    set_tests_properties(${name} PROPERTIES RUN_SERIAL TRUE TIMEOUT 300)
    add_dependencies(checked benchmark_${name})
endfunction()

# Builds tests/fuzz/NAME.cpp, whose first inputs are in tests/fuzz/NAME/. WATCH: the source files under test. They are
# compiled once more, so that the fuzzer sees which code its inputs reach. ctest runs a limited number of inputs with
# a fixed seed; started by hand, the fuzzer runs until it finds an error.
function(add_fuzzer name)
    cmake_parse_arguments(ARG "" "" "WATCH;USES" ${ARGN})
    if(NOT SANITIZE MATCHES "address")
        return()
    endif()
    file(GLOB first_inputs CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/fuzz/${name}/*)
    list(JOIN first_inputs "," first_inputs)
    add_executable(fuzz_${name} tests/fuzz/${name}.cpp ${ARG_WATCH})
    target_compile_options(fuzz_${name} PRIVATE -fsanitize-coverage=inline-8bit-counters,pc-table,trace-cmp)
    target_link_options(fuzz_${name} PRIVATE -fsanitize=fuzzer)
    target_link_libraries(fuzz_${name} PRIVATE common ${ARG_USES})
    target_precompile_headers(fuzz_${name} REUSE_FROM common)
    add_test(NAME Fuzz.${name} COMMAND fuzz_${name} -seed=1 -runs=20000 -max_total_time=60 -timeout=20
        -seed_inputs=${first_inputs})
    set_tests_properties(Fuzz.${name} PROPERTIES TIMEOUT 300)
    add_dependencies(checked fuzz_${name})
endfunction()
